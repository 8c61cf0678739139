/*
 * Checks over real HTTP that one shared server copes with a path of only slashes, and that it lets
 * only callers on this computer delete the fake responses. The access cases vary the `Host` and
 * `Origin` headers and compare nothing but the status.
 */
import { request } from 'node:http';

import { startSandbox, type Sandbox } from '../startSandbox';

let sandbox: Sandbox;
beforeAll(async () => (sandbox = await startSandbox()));
afterAll(() => sandbox.close());

it('answers a request for the invalid path // with 404', async () => {
  expect((await fetch(`${sandbox.origin}//`)).status).toBe(404);
});

/** `fetch` can't set the `Host` header, so use Node.js's `request`. */
const callControlPage = (headers: Record<string, string>) =>
  new Promise((resolve, reject) => {
    const { port } = new URL(sandbox.origin);
    request({ port, path: '/sandbox/answers', method: 'DELETE', headers }, ({ statusCode }) => resolve(statusCode))
      .on('error', reject)
      .end();
  });

// The headers are functions because this table is built before `beforeAll` runs, when the server's
// port isn't known yet.
it.each([
  ['its own page', (own: string) => ({ Host: own, Origin: `http://${own}` }), 200],
  ['the command line', (own: string) => ({ Host: own }), 200],
  ['localhost', () => ({ Host: 'localhost:8090', Origin: 'http://localhost:8090' }), 200],
  ['another website', (own: string) => ({ Host: own, Origin: 'https://elsewhere.example' }), 403],
  [
    'another website whose host name points to this computer',
    () => ({ Host: 'elsewhere.example', Origin: 'http://elsewhere.example' }),
    403,
  ],
  ['a page that was opened under such a host name', () => ({ Host: 'elsewhere.example' }), 403],
])('lets only this computer change the fake responses: request from %s', async (_who, headers, status) => {
  // `localhost:8090` passes although the server's port may differ: the host name counts, and
  // `Origin` must repeat `Host` exactly.
  expect(await callControlPage(headers(new URL(sandbox.origin).host))).toBe(status);
});
