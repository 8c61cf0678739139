/*
 * Connects a person with an account of another app, or disconnects them, for WeChat and Apple
 * alike. Both endpoints end in `link`, which writes to the person that the `signedIn` wrapper
 * passes in. Connecting depends on the known accounts and on who holds them already, disconnecting
 * on a code for the person's phone.
 */
import type { Person } from '../../core/people';
import { signedIn, type Platform } from '../../core/Platform';
import { done, refuse } from '../../core/replies';
import { otherAccounts, type OtherApp } from '../../otherApps/accounts';
import { SmsCodes } from '../../signIn/SmsCodes';

const NAMES: Record<OtherApp, string> = { wechat: '微信', apple: 'Apple 账号' };

/** The accounts of other apps that a person signs in with. */
export function links(platform: Platform): void {
  const { people } = platform;
  const smsCodes = platform.of(SmsCodes);

  const link = (person: Person, app: OtherApp, account?: string) => {
    // Copies the other app's entry, so that a change to WeChat leaves Apple as it was.
    person.linked = { ...person.linked, [app]: account };
    person.profile[app === 'wechat' ? 'hasWechatBound' : 'hasAppleBound'] = account !== undefined;
  };

  for (const app of ['wechat', 'apple'] as const) {
    platform.on<`${typeof app}LinkAccount`>(
      `POST /user/${app}/link`,
      signedIn(({ person, body }) => {
        // WeChat sends its value in `code`, Apple in `identityToken`. A missing one becomes the
        // text 'undefined', so `split` doesn't throw.
        const account = String(app === 'wechat' ? body.code : body.identityToken).split('.')[0]!;
        if (!otherAccounts[app].some(({ id }) => id === account)) return refuse('授权已失效，请重试');
        const holder = people.all().find(({ linked }) => linked?.[app] === account);
        if (holder && holder !== person) return refuse(`该${NAMES[app]}已绑定其他账户`);
        link(person, app, account);
        return done(`${NAMES[app]}绑定成功`);
      }),
    );

    platform.on<`${typeof app}UnlinkAccount`>(
      `POST /user/${app}/unlink`,
      signedIn(({ person, body }) => {
        if (!smsCodes.use(person.profile.phone, 'unlink_social', body.code)) return refuse('验证码错误或已过期');
        // No third argument: this clears the id and sets the flag to false.
        link(person, app);
        return done(`${NAMES[app]}已解绑`);
      }),
    );
  }
}
