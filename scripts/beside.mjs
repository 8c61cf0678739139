import { execFile } from 'node:child_process';

import { commandLine, pathOf, root } from './prepare.mjs';

/** Jest waits half a second for its workers, and a busy machine may take longer to free their memory. */
const NO_FAULT = /^A worker process has failed to exit gracefully.*\n/m;

/** Runs beside what follows; what it says is shown when somebody waits for its end. */
export function beside(name, tool, args, env = {}) {
  const ended = new Promise((resolve) => {
    execFile(
      ...commandLine(pathOf(tool), args, { cwd: root, maxBuffer: Infinity, env: { ...process.env, ...env } }),
      (failure, out, errors) => resolve({ failure, words: out + errors }),
    );
  });
  return async () => {
    const { failure, words } = await ended;
    console.log(`\n— ${name}\n${words.replace(NO_FAULT, '')}`);
    if (failure) throw failure;
  };
}
