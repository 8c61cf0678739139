import { execFile } from 'node:child_process';

import { commandLine, root, toolPath } from './prepare.mjs';

/** A warning that Jest prints when a busy machine needs more than half a second to stop the workers. */
const HARMLESS_WARNING = /^A worker process has failed to exit gracefully.*\n/m;

/**
 * Starts a program in the background. The returned function waits until the program has ended, prints its output, and
 * throws an error if it has failed.
 */
export function runInParallel(name, tool, args, env = {}) {
  const ended = new Promise((resolve) => {
    execFile(
      ...commandLine(toolPath(tool), args, { cwd: root, maxBuffer: Infinity, env: { ...process.env, ...env } }),
      (failure, out, errors) => resolve({ failure, output: out + errors }),
    );
  });
  return async () => {
    const { failure, output } = await ended;
    console.log(`\n— ${name}\n${output.replace(HARMLESS_WARNING, '')}`);
    if (failure) throw failure;
  };
}
