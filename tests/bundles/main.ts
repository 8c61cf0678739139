// Opens every page of both phones' bundles, and runs the checks for phones. To run only some, pass their names as
// arguments.
import { fork } from 'node:child_process';
import { availableParallelism } from 'node:os';

import { checks } from './checks';
import type { Task, TaskResult } from './open';
import { pages } from './pages';

const all: Task[] = [
  ...Object.entries(checks).map(([name, { kind }]) => ({ kind, name })),
  ...(['android', 'ios'] as const).flatMap((kind) => pages.map((name) => ({ kind, name }))),
];
const requestedNames = process.argv.slice(2);
const unknownNames = requestedNames.filter((name) => !all.some((task) => task.name === name));
if (unknownNames.length > 0) throw new Error(`No such page or check: ${unknownNames.join(', ')}`);

const tasks = all.filter(({ name }) => requestedNames.length === 0 || requestedNames.includes(name));
let finishedCount = 0;
let failedCount = 0;

/** Long enough for a busy machine: only a page that hangs reaches this timeout. */
const TASK_TIMEOUT_MS = 180_000;

/** Starts a process that opens one page after the other until none is left. */
const runWorker = () =>
  new Promise<void>((resolve) => {
    const worker = fork('tests/bundles/open.ts');
    let task: Task | undefined;
    let timeout: NodeJS.Timeout | undefined;
    const startNextTask = () => {
      clearTimeout(timeout);
      task = tasks.shift();
      if (!task) return worker.disconnect();
      worker.send(task);
      // The timeout must run in this process: an endless loop in a page would block all timers of its own process.
      timeout = setTimeout(() => worker.kill('SIGKILL'), TASK_TIMEOUT_MS);
    };
    const recordResult = ({ errors }: TaskResult) => {
      finishedCount += 1;
      if (errors.length > 0) failedCount += 1;
      for (const error of errors) console.log(`✗ ${task!.kind} ${task!.name}: ${error}`);
    };
    worker.on('message', (result: TaskResult) => {
      recordResult(result);
      startNextTask();
    });
    worker.on('exit', (code) => {
      clearTimeout(timeout);
      if (task)
        recordResult({
          errors: [
            code === null ? 'stopped, because it took longer than 3 minutes' : `the process ended with code ${code}`,
          ],
        });
      resolve();
    });
    startNextTask();
  });

await Promise.all(Array.from({ length: Math.ceil(availableParallelism() / 2) }, runWorker));
console.log(
  `${finishedCount - failedCount} of ${finishedCount} pages and checks passed, on an Android phone and on an iPhone.`,
);
if (failedCount > 0 || finishedCount === 0 || tasks.length > 0) process.exitCode = 1;
