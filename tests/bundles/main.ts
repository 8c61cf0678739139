// Opens every page of both phones' bundles, or those that are named.
import { fork } from 'node:child_process';
import { availableParallelism } from 'node:os';

import type { Task, Told } from './open';
import { pages, type PageName } from './pages';

const named = process.argv.slice(2) as PageName[];
const unknown = named.filter((name) => !pages.includes(name));
if (unknown.length > 0) throw new Error(`No such page: ${unknown.join(', ')}`);

const tasks: Task[] = (['android', 'ios'] as const).flatMap((kind) =>
  (named.length > 0 ? named : pages).map((page) => ({ kind, page })),
);
let opened = 0;
let faulty = 0;

/** Takes one page after the other, as long as there are any. */
const work = () =>
  new Promise<void>((resolve) => {
    const worker = fork('tests/bundles/open.ts');
    let task: Task | undefined;
    const next = () => {
      task = tasks.shift();
      if (task) worker.send(task);
      else worker.disconnect();
    };
    const note = ({ faults }: Told) => {
      opened += 1;
      if (faults.length > 0) faulty += 1;
      for (const fault of faults) console.log(`✗ ${task!.kind} ${task!.page}: ${fault}`);
    };
    worker.on('message', (told: Told) => {
      note(told);
      next();
    });
    worker.on('exit', (code) => {
      if (task) note({ faults: [`the program ended with ${code}`] });
      resolve();
    });
    next();
  });

await Promise.all(Array.from({ length: Math.ceil(availableParallelism() / 2) }, work));
console.log(`${opened - faulty} of ${opened} pages stand, on an Android phone and on an iPhone.`);
if (faulty > 0 || opened === 0 || tasks.length > 0) process.exitCode = 1;
