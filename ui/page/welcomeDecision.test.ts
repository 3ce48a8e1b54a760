import { expect, test } from 'vitest';
import { recordAfterChoice, welcomeDecision } from './welcomeDecision.ts';

const NEW = { ready: true, demoActive: false, record: null, existingUser: false };
const chosen = (dontShow: boolean) => recordAfterChoice('empty', dontShow);

test.each([
  ['somebody new', {}, [true, 'demo', false]],
  ['who has work here', { existingUser: true }, [true, 'empty', true]],
  ['who has begun empty and may be asked again', { record: chosen(false) }, [true, 'demo', false]],
  ['who does not want to be asked', { record: chosen(true) }, [false, 'demo', false]],
  ['who has taken the example', { record: recordAfterChoice('demo', false) }, [false, 'demo', false]],
  ['who is in the demo', { demoActive: true }, [false, 'demo', false]],
  ['somebody of whom nothing is known yet', { ready: false }, [false, 'demo', false]],
])('%s', (_, more, expected) => {
  const { show, defaultChoice, dontShowDefault } = welcomeDecision({ ...NEW, ...more });
  expect([show, defaultChoice, dontShowDefault]).toEqual(expected);
});
