import type { ReferrerRebindRecord } from '../../../src/api/account/referrer';
import { maskPhone } from '../../../src/services/formats/maskPhone';
import type { Person } from '../../core/people';
import { signedIn, type Platform } from '../../core/Platform';
import { done, ok, page, refuse } from '../../core/replies';
import { SmsCodes } from '../../signIn/SmsCodes';

/** The talent who brought a person, and the one change of talent that everybody has. */
export function referrer(platform: Platform): void {
  const { people } = platform;
  const smsCodes = platform.of(SmsCodes);
  const records = new Map<Person, ReferrerRebindRecord[]>();
  const recordsOf = (person: Person) => records.get(person) ?? [];
  let lastId = 300;

  const hasChanged = (person: Person) => recordsOf(person).some(({ status }) => status === 'success');
  const canRebind = (person: Person) => Boolean(person.recommender) && !hasChanged(person);

  platform.on<'getMyReferrer'>(
    'GET /user/promoter/my-referrer',
    signedIn(({ person }) => {
      const talent = people.withUuid(person.recommender ?? '')?.profile;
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

  platform.on<'getReferrerRebindEligibility'>(
    'GET /user/promoter/referrer-rebind/eligibility',
    signedIn(({ person }) => ok({ canRebind: canRebind(person) })),
  );

  platform.on<'getReferrerRebindRecords'>(
    'GET /user/promoter/referrer-rebind/records',
    signedIn(({ person, query }) => ok(page(recordsOf(person), query))),
  );

  platform.on<'sendReferrerRebindCode'>(
    'POST /user/promoter/referrer-rebind/send-code',
    signedIn(({ person: { profile } }) => {
      smsCodes.send(profile.phone, 'referrer_rebind');
      return done('验证码已发送', { phoneMasked: maskPhone(profile.phone) });
    }),
  );

  platform.on<'submitReferrerRebind'>(
    'POST /user/promoter/referrer-rebind/submit',
    signedIn(({ person, body }) => {
      const { referralCode, code } = body as { referralCode: string; code: string };
      if (!canRebind(person)) return refuse('您已换绑过推荐人');
      if (!smsCodes.use(person.profile.phone, 'referrer_rebind', code)) return refuse('验证码错误或已过期');
      const former = people.withUuid(person.recommender ?? '')?.profile;
      const talent = people.all().find((each) => each.referralCode === referralCode && each !== person);
      records.set(person, [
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
        ...recordsOf(person),
      ]);
      if (!talent) return refuse('达人推荐码不存在');
      person.recommender = talent.profile.uuid;
      return done('换绑成功');
    }),
  );
}
