import type { UserProfile } from '../../src/api/account/profile';
import { signedIn, type Call, type Platform } from '../core/Platform';
import { done, ok } from '../core/replies';
import { Earnings } from '../talents/Earnings';

/** What others see of a person; staff look at it first. */
const REVIEWED = ['nickname', 'avatar', 'bio'] as const;

/** With the picture's whole address, as real platforms tell it. */
const shown = ({ person, headers }: Required<Call>): UserProfile => ({
  ...person.profile,
  avatar: person.profile.avatar?.replace(/^\//, `http://${headers.host}/`),
});

export function endpoints(platform: Platform): void {
  const earnings = platform.of(Earnings);
  platform.on<'getUserProfile'>(
    'GET /user/profile',
    signedIn((call) => ok(shown(call))),
  );

  platform.on<'getConsumerAccount'>(
    'GET /user/consumer-account',
    signedIn(({ person }) => ok({ ...person.account, ...earnings.figuresOf(person) })),
  );

  platform.on<'updateProfile'>(
    'PUT /user/profile',
    signedIn((call) => {
      const { person, body } = call;
      const present = shown(call);
      const { gender, birthday, ...changes } = body as Partial<UserProfile>;
      Object.assign(person.profile, gender !== undefined && { gender }, birthday !== undefined && { birthday });
      const held = Object.fromEntries(
        REVIEWED.filter((name) => changes[name] !== undefined && changes[name] !== (present[name] ?? '')).map(
          (name) => [name, changes[name]],
        ),
      );
      const needsAudit = Object.keys(held).length > 0;
      if (needsAudit) person.profile.pendingAudit = { ...person.profile.pendingAudit, ...held };
      return { ...done(needsAudit ? '修改已提交，审核通过后生效' : '保存成功', shown(call)), needsAudit };
    }),
  );

  const review = (accept: boolean) => () => {
    for (const { profile: reviewed } of platform.people.all()) {
      if (accept) Object.assign(reviewed, reviewed.pendingAudit);
      delete reviewed.pendingAudit;
    }
  };
  platform.event('账户', '资料修改通过审核', review(true));
  platform.event('账户', '资料修改被驳回', review(false));
}
