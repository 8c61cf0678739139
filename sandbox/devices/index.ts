import { signedIn, type Call, type Platform } from '../core/Platform';
import { done, ok, page, refuse } from '../core/replies';
import { SignIns } from '../signIn/SignIns';

const tokenOf = ({ headers }: Call) => headers.authorization?.replace(/^Bearer /, '');

/** Where an account is signed in, and who tried to. */
export function endpoints(platform: Platform): void {
  const { people } = platform;
  const signIns = platform.of(SignIns);

  platform.on<'getDevices'>(
    'GET /user/security/devices',
    signedIn((call) => ok(page(signIns.devicesOf(call.person, tokenOf(call)), call.query))),
  );

  platform.on<'removeDevice'>(
    'DELETE /user/security/devices/:id',
    signedIn(({ person, params }) => {
      const removed = signIns.remove(person, params.id!);
      if (!removed) return refuse('设备不存在');
      if (removed.token) people.endSession(removed.token);
      return done('设备已删除');
    }),
  );

  platform.on<'getLoginHistory'>(
    'GET /user/security/login-history',
    signedIn(({ person, query }) => {
      const fits = ({ status }: { status: string }) =>
        !query.filter || query.filter === 'all' || status === query.filter;
      return ok(page(signIns.historyOf(person).filter(fits), query));
    }),
  );
}
