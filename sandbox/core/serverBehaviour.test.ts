/*
 * Checks how the configured behaviour changes what a signed-in user gets back over HTTP. Each test
 * starts its own server through `startAsNewUser`, which stores it in `sandbox` so that `afterEach`
 * can close it. The returned function sends requests with that user's token and merges the HTTP
 * status into the JSON result.
 */
import { startSandbox, type Sandbox } from '../startSandbox';
import type { ServerBehaviour } from './serverBehaviour';

let sandbox: Sandbox;
afterEach(() => sandbox.close());

/** Starts a server with this behaviour, and returns a function that sends requests as a new user. */
async function startAsNewUser(behaviour: Partial<ServerBehaviour>) {
  sandbox = await startSandbox({ behaviour });
  const { users } = sandbox.server;
  const token = users.createToken(users.add({ profile: { phone: '13900000099' } }));
  return async (method: string, path: string, body?: object) => {
    const headers = { Authorization: `Bearer ${token}`, 'Content-Type': 'application/json' };
    // Without a `body`, `JSON.stringify` returns undefined, so a GET request is sent with none;
    // `fetch` would reject one.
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

test('when the local server delays changes, lists a new address one second later', async () => {
  const send = await startAsNewUser({ changesVisible: 'a second later' });
  expect((await send('GET', '/user/addresses')).data).toEqual([]);
  expect((await send('POST', '/user/addresses', TEA)).success).toBe(true);
  // The POST has already reported success, but the list must still be empty.
  expect((await send('GET', '/user/addresses')).data).toEqual([]);
  // Waits 100 ms longer than the delay of one second.
  await new Promise((resolve) => setTimeout(resolve, 1100));
  expect((await send('GET', '/user/addresses')).data).toHaveLength(1);
});

test('the local server refuses to save the same address twice', async () => {
  const send = await startAsNewUser({ repeatedRequests: 'refused', refusalStatus: 400, missingRecords: 'refused' });
  expect((await send('POST', '/user/addresses', TEA)).success).toBe(true);
  expect(await send('POST', '/user/addresses', TEA)).toMatchObject({ status: 400, message: '请勿重复提交' });
  expect((await send('GET', '/user/addresses')).data).toHaveLength(1);
  // Asks twice because a repeated read must get the same refusal again, not the one for repeated
  // requests.
  for (let times = 0; times < 2; times += 1)
    expect(await send('GET', '/user/buz/merchant-status')).toMatchObject({ status: 400, message: '您还不是商家' });
});
