/*
 * Checks against the sandbox server that a company name from a rejected application stays free for
 * its own applicant but counts as taken for another user.
 */
import { sandboxForEachTest } from '../../../../tests/sandboxForEachTest';
import { login } from '../../../services/session/session';
import { checkNameTakenByOthers } from './useNameTakenCheck';

const sandbox = sandboxForEachTest();

test('lets only the rejected applicant apply again with the same company name', async () => {
  const signIn = async (phone: string) => {
    const { users } = sandbox.server;
    await login(users.createToken(users.findByPhone(phone)!), { phone });
  };
  const refused = '贵阳青岩山居住宿服务有限公司';
  await signIn('13800000004');
  expect(await checkNameTakenByOthers(refused)).toBe(false);
  // The name stays the same, so only the signed-in user can change the result.
  await signIn('13800000001');
  expect(await checkNameTakenByOthers(refused)).toBe(true);
});
