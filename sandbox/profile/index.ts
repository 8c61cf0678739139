/*
 * Serves the signed-in user's profile and account, and takes changes to the profile. Gender and
 * birthday are saved at once, while the reviewed fields wait in `pendingAudit` on the same profile
 * until an event accepts or rejects them for all users together.
 */
import type { UserProfile } from '../../src/api/account/profile';
import { requireSignIn, type LocalServer, type RoutedRequest } from '../core/LocalServer';
import { ok, okWithMessage } from '../core/replies';
import { TalentEarnings } from '../talents/TalentEarnings';

/** Fields that other users see. The staff must approve each change of these fields. */
const REVIEWED_FIELDS = ['nickname', 'avatar', 'bio'] as const;

/** Returns the profile with a complete URL for the avatar. */
const toUserProfile = ({ user, headers }: Required<RoutedRequest>): UserProfile => ({
  ...user.profile,
  avatar: user.profile.avatar?.replace(/^\//, `http://${headers.host}/`),
});

export function addEndpoints(server: LocalServer): void {
  const earnings = server.getState(TalentEarnings);
  server.addEndpoint<'getUserProfile'>(
    'GET /user/profile',
    requireSignIn((request) => ok(toUserProfile(request))),
  );

  server.addEndpoint<'getConsumerAccount'>(
    'GET /user/consumer-account',
    requireSignIn(({ user }) => ok({ ...user.account, ...earnings.getTotals(user) })),
  );

  server.addEndpoint<'updateProfile'>(
    'PUT /user/profile',
    requireSignIn((request) => {
      const { user, body } = request;
      // Holds the avatar with its complete URL, as the app received it. An avatar that the app
      // sends back unchanged therefore doesn't count as a change.
      const present = toUserProfile(request);
      const { gender, birthday, ...changes } = body as Partial<UserProfile>;
      Object.assign(user.profile, gender !== undefined && { gender }, birthday !== undefined && { birthday });
      // A field that was never set compares as empty text, so sending '' for a missing bio needs
      // no approval.
      const pendingFields = Object.fromEntries(
        REVIEWED_FIELDS.filter((name) => changes[name] !== undefined && changes[name] !== (present[name] ?? '')).map(
          (name) => [name, changes[name]],
        ),
      );
      const needsAudit = Object.keys(pendingFields).length > 0;
      // Fields from earlier requests keep waiting; a newer value replaces only the same field.
      if (needsAudit) user.profile.pendingAudit = { ...user.profile.pendingAudit, ...pendingFields };
      return {
        ...okWithMessage(needsAudit ? '修改已提交，审核通过后生效' : '保存成功', toUserProfile(request)),
        needsAudit,
      };
    }),
  );

  const review = (accept: boolean) => () => {
    for (const { profile: reviewed } of server.users.all()) {
      // Users with nothing pending are unaffected, because `Object.assign` ignores undefined.
      if (accept) Object.assign(reviewed, reviewed.pendingAudit);
      delete reviewed.pendingAudit;
    }
  };
  server.addEvent('账户', '资料修改通过审核', review(true));
  server.addEvent('账户', '资料修改被驳回', review(false));
}
