// The demo's own folder, which is removed with all that it holds when the demo ends.

/** The version of the example; the marker and the state of a running demo name it. */
export const DEMO_VERSION = 1;

export const DEMO_DIR_NAME = '_Demo';
/** Only a folder with this file in it is a demo's. */
export const DEMO_MARKER = '.trivane-demo';

export const DEMO_DIR_DRAWINGS = 'Çizimler';
export const DEMO_DIR_LIBRARY = 'Kütüphane';
export const DEMO_DIR_OUTPUT = 'Çıktılar';
