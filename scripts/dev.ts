// The application with its page from a development server: changes show at once. "npm run dev kit" opens the controls.
import path from 'node:path';
import { createServer } from 'vite';
import { start } from '#backend/app/start.ts';
import { checkDisplay, needBrowser } from './machine.ts';

needBrowser();
checkDisplay();
const server = await createServer({ configFile: path.join(import.meta.dirname, '../vite.config.ts') });
await server.listen();
process.env.TRIVANE_PAGE_SERVER = server.resolvedUrls?.local[0];
const app = await start({ start: process.argv[2] === 'kit' ? '/dev/kit.html' : '/' });
await app?.ended;
await server.close();
