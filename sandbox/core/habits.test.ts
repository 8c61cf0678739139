/*
 * Checks over HTTP how `HabitualAnswers` changes replies under pinned habits. Each test gets its
 * send function from `newcomerAt`, which also starts the sandbox that `afterEach` closes.
 */
import { startSandbox, type Sandbox } from '../startSandbox';
import type { Habits } from './habits';

let sandbox: Sandbox;
afterEach(() => sandbox.close());

/** Sends requests as a newcomer. */
async function newcomerAt(habits: Partial<Habits>) {
  sandbox = await startSandbox({ habits });
  const { people } = sandbox.platform;
  // Signed in, because repeats are only detected, and former replies only kept, for a known
  // person.
  const token = people.signIn(people.add({ profile: { phone: '13900000099' } }));
  return async (method: string, path: string, body?: object) => {
    const headers = { Authorization: `Bearer ${token}`, 'Content-Type': 'application/json' };
    const reply = await fetch(sandbox.origin + path, { method, headers, body: JSON.stringify(body) });
    return {
      status: reply.status,
      ...((await reply.json()) as { success: boolean; message?: string; data?: unknown }),
    };
  };
}

const TEA = {
  name: '茶',
  phone: '13900000099',
  province: '贵州省',
  city: '贵阳市',
  district: '南明区',
  detail: '一号',
};

test('a change shows a second later', async () => {
  const send = await newcomerAt({ changesShow: 'a second later' });
  // This GET must come before the change: only questions already asked keep their former reply.
  // Without it, the GET after the POST would show the address at once.
  expect((await send('GET', '/user/addresses')).data).toEqual([]);
  expect((await send('POST', '/user/addresses', TEA)).success).toBe(true);
  expect((await send('GET', '/user/addresses')).data).toEqual([]);
  // A former reply lasts 1000 ms.
  await new Promise((resolve) => setTimeout(resolve, 1100));
  expect((await send('GET', '/user/addresses')).data).toHaveLength(1);
});

test('a deed is done once, a question answered each time, and both refused with the status of the habit', async () => {
  const send = await newcomerAt({ repeats: 'refused', refusals: 400, nothingYet: 'refused' });
  expect((await send('POST', '/user/addresses', TEA)).success).toBe(true);
  // The same person, path and body within 3000 ms give the same key, so the work isn't run again.
  expect(await send('POST', '/user/addresses', TEA)).toMatchObject({ status: 400, message: '请勿重复提交' });
  expect((await send('GET', '/user/addresses')).data).toHaveLength(1);
  // GET requests skip the repeat check, so both get the same refusal.
  for (let times = 0; times < 2; times += 1)
    expect(await send('GET', '/user/buz/merchant-status')).toMatchObject({ status: 400, message: '您还不是商家' });
});
