/*
 * Lets signed-in users list their devices, remove one and page through their sign-in history. The
 * records come from the server's `SignInHistory`, while tokens are revoked in `users`.
 */
import { requireSignIn, type LocalServer, type RoutedRequest } from '../core/LocalServer';
import { ok, okWithMessage, paginate, refuse } from '../core/replies';
import { SignInHistory } from '../signIn/SignInHistory';

/**
 * "Bearer abc" gives "abc"; without the header the result is undefined.
 */
const tokenOf = ({ headers }: RoutedRequest) => headers.authorization?.replace(/^Bearer /, '');

/** Adds the endpoints for signed-in devices and the sign-in history. */
export function addEndpoints(server: LocalServer): void {
  const { users } = server;
  const signIns = server.getState(SignInHistory);

  server.addEndpoint<'getDevices'>(
    'GET /user/security/devices',
    requireSignIn((request) => ok(paginate(signIns.devicesOf(request.user, tokenOf(request)), request.query))),
  );

  server.addEndpoint<'removeDevice'>(
    'DELETE /user/security/devices/:id',
    requireSignIn(({ user, params }) => {
      const removed = signIns.removeDevice(user, params.id!);
      if (!removed) return refuse('设备不存在');
      // Deleting the record alone would leave the token valid, so the device would stay signed in.
      if (removed.token) users.revokeToken(removed.token);
      return okWithMessage('设备已删除');
    }),
  );

  server.addEndpoint<'getLoginHistory'>(
    'GET /user/security/login-history',
    requireSignIn(({ user, query }) => {
      const fits = ({ status }: { status: string }) =>
        !query.filter || query.filter === 'all' || status === query.filter;
      // Filters before paginating, so that pages are cut from matching entries only.
      return ok(paginate(signIns.historyOf(user).filter(fits), query));
    }),
  );
}
