/*
 * Links a user to a WeChat or Apple account and unlinks them again. One loop registers the same
 * pair of endpoints for both apps, and both go through `setLinkedAccount`. Linking compares the
 * request with a list of known accounts and with all users, while unlinking asks for an SMS code
 * instead.
 */
import { requireSignIn, type LocalServer } from '../../core/LocalServer';
import { okWithMessage, refuse } from '../../core/replies';
import type { User } from '../../core/users';
import { otherAppAccounts, type OtherApp } from '../../otherApps/accounts';
import { VerificationCodes } from '../../signIn/VerificationCodes';

const APP_NAMES: Record<OtherApp, string> = { wechat: '微信', apple: 'Apple 账号' };

/** Adds the endpoints to link and unlink the WeChat or Apple account with which a user can sign in. */
export function addLinkedAccountEndpoints(server: LocalServer): void {
  const { users } = server;
  const smsCodes = server.getState(VerificationCodes);

  // Keeps the account id and the profile's flag in step. Without `account`, the id becomes
  // undefined and the flag false, which is how unlinking works.
  const setLinkedAccount = (user: User, app: OtherApp, account?: string) => {
    user.linkedAccounts = { ...user.linkedAccounts, [app]: account };
    user.profile[app === 'wechat' ? 'hasWechatBound' : 'hasAppleBound'] = account !== undefined;
  };

  for (const app of ['wechat', 'apple'] as const) {
    server.addEndpoint<`${typeof app}LinkAccount`>(
      `POST /user/${app}/link`,
      requireSignIn(({ user, body }) => {
        // The id is the text before the first dot: 'abc.def' gives 'abc', and a value without a
        // dot is taken whole.
        const account = String(app === 'wechat' ? body.code : body.identityToken).split('.')[0]!;
        if (!otherAppAccounts[app].some(({ id }) => id === account)) return refuse('授权已失效，请重试');
        const holder = users.all().find(({ linkedAccounts }) => linkedAccounts?.[app] === account);
        // A user who links the same account again is its holder already, and gets the success
        // reply.
        if (holder && holder !== user) return refuse(`该${APP_NAMES[app]}已绑定其他账户`);
        setLinkedAccount(user, app, account);
        return okWithMessage(`${APP_NAMES[app]}绑定成功`);
      }),
    );

    server.addEndpoint<`${typeof app}UnlinkAccount`>(
      `POST /user/${app}/unlink`,
      requireSignIn(({ user, body }) => {
        if (!smsCodes.consumeIfValid(user.profile.phone, 'unlink_social', body.code))
          return refuse('验证码错误或已过期');
        setLinkedAccount(user, app);
        return okWithMessage(`${APP_NAMES[app]}已解绑`);
      }),
    );
  }
}
