/*
 * Shows who invited the user and lets the user switch to another inviter with a referral code and
 * an SMS code. Attempts that reach the lookup of the referral code are recorded, and these records
 * also decide whether another change is allowed.
 */
import type { ReferrerRebindRecord } from '../../../src/api/account/referrer';
import { maskPhone } from '../../../src/services/formats/maskPhone';
import { requireSignIn, type LocalServer } from '../../core/LocalServer';
import { ok, okWithMessage, paginate, refuse } from '../../core/replies';
import type { User } from '../../core/users';
import { VerificationCodes } from '../../signIn/VerificationCodes';

/**
 * Adds the endpoints for the 达人 (a user who recommends shops) who invited the user. Each user can change their inviter
 * once.
 */
export function addReferrerEndpoints(server: LocalServer): void {
  const { users } = server;
  const smsCodes = server.getState(VerificationCodes);
  // Kept newest first for each user, the order in which the list is paged.
  const records = new Map<User, ReferrerRebindRecord[]>();
  const recordsOf = (user: User) => records.get(user) ?? [];
  // Shared by all users, so ids are unique across them; the first record gets 301.
  let lastId = 300;

  // Failed attempts don't count, so a mistyped referral code leaves the user's one change
  // available.
  const hasChanged = (user: User) => recordsOf(user).some(({ status }) => status === 'success');
  // There must be an inviter to replace: a user without one can't use this way to add one.
  const canRebind = (user: User) => Boolean(user.recommenderId) && !hasChanged(user);

  server.addEndpoint<'getMyReferrer'>(
    'GET /user/promoter/my-referrer',
    requireSignIn(({ user }) => {
      const talent = users.findByUuid(user.recommenderId ?? '')?.profile;
      return ok(
        talent
          ? {
              hasReferrer: true,
              nickname: talent.nickname,
              avatar: talent.avatar,
              phoneMasked: maskPhone(talent.phone),
            }
          : { hasReferrer: false },
      );
    }),
  );

  server.addEndpoint<'getReferrerRebindEligibility'>(
    'GET /user/promoter/referrer-rebind/eligibility',
    requireSignIn(({ user }) => ok({ canRebind: canRebind(user) })),
  );

  server.addEndpoint<'getReferrerRebindRecords'>(
    'GET /user/promoter/referrer-rebind/records',
    requireSignIn(({ user, query }) => ok(paginate(recordsOf(user), query))),
  );

  server.addEndpoint<'sendReferrerRebindCode'>(
    'POST /user/promoter/referrer-rebind/send-code',
    requireSignIn(({ user: { profile } }) => {
      smsCodes.send(profile.phone, 'referrer_rebind');
      return okWithMessage('验证码已发送', { phoneMasked: maskPhone(profile.phone) });
    }),
  );

  server.addEndpoint<'submitReferrerRebind'>(
    'POST /user/promoter/referrer-rebind/submit',
    requireSignIn(({ user, body }) => {
      const { referralCode, code } = body as { referralCode: string; code: string };
      if (!canRebind(user)) return refuse('您已换绑过推荐人');
      // Checked before the referral code, so an unknown referral code is reported only after a
      // valid SMS code.
      if (!smsCodes.consumeIfValid(user.profile.phone, 'referrer_rebind', code)) return refuse('验证码错误或已过期');
      // Must be read before `recommenderId` changes below, or the record would show the new
      // inviter as the old one.
      const former = users.findByUuid(user.recommenderId ?? '')?.profile;
      // A user's own code counts as unknown, so nobody can become their own inviter.
      const talent = users.all().find((each) => each.referralCode === referralCode && each !== user);
      records.set(user, [
        {
          id: (lastId += 1),
          created_at: new Date().toISOString(),
          new_referral_code: referralCode,
          old_recommender_nickname: former?.nickname,
          old_recommender_avatar: former?.avatar,
          new_recommender_nickname: talent?.profile.nickname,
          new_recommender_avatar: talent?.profile.avatar,
          status: talent ? 'success' : 'failed',
        },
        ...recordsOf(user),
      ]);
      // Comes after the record is stored, so the failed attempt also appears in the user's list.
      if (!talent) return refuse('达人推荐码不存在');
      user.recommenderId = talent.profile.uuid;
      return okWithMessage('换绑成功');
    }),
  );
}
