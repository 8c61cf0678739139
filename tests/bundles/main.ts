// Opens every page of both phones' bundles, and tries what must hold beside them, or only those that are named.
import { fork } from 'node:child_process';
import { availableParallelism } from 'node:os';

import { checks } from './checks';
import type { Task, Told } from './open';
import { pages } from './pages';

const all: Task[] = [
  ...Object.entries(checks).map(([name, { on }]) => ({ kind: on, name })),
  ...(['android', 'ios'] as const).flatMap((kind) => pages.map((name) => ({ kind, name }))),
];
const named = process.argv.slice(2);
const unknown = named.filter((name) => !all.some((task) => task.name === name));
if (unknown.length > 0) throw new Error(`No such page or check: ${unknown.join(', ')}`);

const tasks = all.filter(({ name }) => named.length === 0 || named.includes(name));
let opened = 0;
let faulty = 0;

/** Only what hangs runs into it, not what waits its turn on a busy machine. */
const LIMIT_MS = 180_000;

/** Takes one page after the other, as long as there are any. */
const work = () =>
  new Promise<void>((resolve) => {
    const worker = fork('tests/bundles/open.ts');
    let task: Task | undefined;
    let limit: NodeJS.Timeout | undefined;
    const next = () => {
      clearTimeout(limit);
      task = tasks.shift();
      if (!task) return worker.disconnect();
      worker.send(task);
      // From here: a page that never rests lets no timer of its own program ring.
      limit = setTimeout(() => worker.kill('SIGKILL'), LIMIT_MS);
    };
    const note = ({ faults }: Told) => {
      opened += 1;
      if (faults.length > 0) faulty += 1;
      for (const fault of faults) console.log(`✗ ${task!.kind} ${task!.name}: ${fault}`);
    };
    worker.on('message', (told: Told) => {
      note(told);
      next();
    });
    worker.on('exit', (code) => {
      clearTimeout(limit);
      if (task) note({ faults: [code === null ? 'it hangs' : `the program ended with ${code}`] });
      resolve();
    });
    next();
  });

await Promise.all(Array.from({ length: Math.ceil(availableParallelism() / 2) }, work));
console.log(`${opened - faulty} of ${opened} pages and checks hold, on an Android phone and on an iPhone.`);
if (faulty > 0 || opened === 0 || tasks.length > 0) process.exitCode = 1;
