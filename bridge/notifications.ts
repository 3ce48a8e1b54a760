import type { CloseNotifications } from './close.ts';
import type { DataNotifications } from './data.ts';
import type { DocumentNotifications } from './documents.ts';
import type { LanNotifications } from './lan.ts';
import type { UpdateNotifications } from './update.ts';

/** Every notification to the page, by name, with its payload: one value or none. */
export interface Notifications
  extends CloseNotifications,
    DataNotifications,
    DocumentNotifications,
    LanNotifications,
    UpdateNotifications {}

/** How a part of the back end tells the page something; lost when no page is there. */
export type Notify = <Name extends keyof Notifications>(channel: Name, ...payload: Notifications[Name]) => void;
