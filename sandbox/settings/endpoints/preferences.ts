import type { NotificationSettings } from '../../../src/api/account/preferences';
import { Chat } from '../../chat/Chat';
import type { Person } from '../../core/people';
import { signedIn, type Platform } from '../../core/Platform';
import { ok } from '../../core/replies';

const NOTICES = '/user/notification/settings';

/** What each person has chosen in the settings. */
export function preferences(platform: Platform): void {
  const notices = new WeakMap<Person, NotificationSettings>();
  const noticesOf = (person: Person): NotificationSettings => {
    const known = notices.get(person) ?? { pushNotification: true, smsNotification: false, emailNotification: false };
    notices.set(person, known);
    return known;
  };
  /** Chat lets people in and finds them by the same choices. */
  const relationsOf = ({ profile }: Person) => platform.of(Chat).contacts.of(profile.uuid);

  platform.on<'getPrivacySettings'>(
    'GET /user/privacy/settings',
    signedIn(({ person }) => ok({ allowPhoneSearch: relationsOf(person).allowPhoneSearch })),
  );
  platform.on<'updatePrivacySettings'>(
    'POST /user/privacy/settings',
    signedIn(({ person, body }) => {
      relationsOf(person).allowPhoneSearch = body.allowPhoneSearch === true;
      return ok({ allowPhoneSearch: relationsOf(person).allowPhoneSearch });
    }),
  );

  platform.on<'getFriendAddOption'>(
    'GET /user/privacy/friend-add-option',
    signedIn(({ person }) => ok({ friendAddOption: relationsOf(person).addOption })),
  );
  platform.on<'setFriendAddOption'>(
    'POST /user/privacy/friend-add-option',
    signedIn(({ person, body }) => {
      relationsOf(person).addOption = Number(body.friendAddOption);
      return ok({ friendAddOption: relationsOf(person).addOption });
    }),
  );

  platform.on<'getNotificationSettings'>(
    `GET ${NOTICES}`,
    signedIn(({ person }) => ok(noticesOf(person))),
  );
  platform.on<'updateNotificationSettings'>(
    `POST ${NOTICES}`,
    signedIn(({ person, body }) => ok(Object.assign(noticesOf(person), body))),
  );

  const nextChange = (data: object | null) => () =>
    platform.faked.add({ method: 'POST', path: NOTICES, times: 1, body: ok(data) });
  platform.event('账户', '下一次改通知设置：回答里没有结果', nextChange(null));
  platform.event(
    '账户',
    '下一次改通知设置：服务器不接受新值',
    nextChange({ pushNotification: true, smsNotification: false, emailNotification: false }),
  );
}
