// The application as it is, with what the tests need to reach past its screens.
import '../main.tsx';
import { useStore } from '../editor/store.ts';
import { askChoice, askText } from '../shell/askQueue.ts';
import { setLanguage } from '../text/language.ts';
import { openText, showBarePicture } from './canvasFloor.ts';
import { measureScene, newPicture } from './scenes.ts';

Object.assign(globalThis, {
  openText,
  showBarePicture,
  measureScene,
  newPicture,
  useStore,
  askChoice,
  askText,
  setLanguage,
});
