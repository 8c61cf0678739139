/*
 * Checks over HTTP that a shared server answers the path `//` with 404, and refuses a `DELETE`
 * whose `Origin` is another website.
 */
import { startSandbox, type Sandbox } from '../startSandbox';

let sandbox: Sandbox;
beforeAll(async () => (sandbox = await startSandbox()));
afterAll(() => sandbox.close());

it('answers also where no address is', async () => {
  expect((await fetch(`${sandbox.origin}//`)).status).toBe(404);
});

// `sandbox` is still unset when this table is built, so the headers are functions.
it.each([
  ['its own page', () => ({ Origin: sandbox.origin }), 200],
  ['the command line', () => ({}), 200],
  ['a page from elsewhere', () => ({ Origin: 'https://elsewhere.example' }), 403],
])('told by %s to answer otherwise', async (_who, headers, status) => {
  const answer = await fetch(`${sandbox.origin}/sandbox/answers`, { method: 'DELETE', headers: headers() });
  expect(answer.status).toBe(status);
});
