/*
 * Reads and changes the user's settings, which live in two places: notification switches in a map
 * of this module's endpoints, privacy choices in the chat's contacts. Each update answers with the
 * values as stored, so the app can show what really applies.
 */
import type { NotificationSettings } from '../../../src/api/account/preferences';
import { Chat } from '../../chat/Chat';
import { requireSignIn, type LocalServer } from '../../core/LocalServer';
import { ok } from '../../core/replies';
import type { User } from '../../core/users';

const NOTIFICATION_SETTINGS_PATH = '/user/notification/settings';

/** Adds the endpoints for each user's privacy and notification settings. */
export function addPreferenceEndpoints(server: LocalServer): void {
  // Keyed by the user object, so an entry doesn't keep a user in memory that nothing else refers
  // to.
  const notificationSettings = new WeakMap<User, NotificationSettings>();
  const notificationSettingsOf = (user: User): NotificationSettings => {
    const existing = notificationSettings.get(user) ?? {
      pushNotification: true,
      smsNotification: false,
      emailNotification: false,
    };
    // Stores the defaults on first use, so that a later update changes this same object and not a
    // copy that gets lost.
    notificationSettings.set(user, existing);
    return existing;
  };
  /** The chat stores the privacy settings, because friend requests depend on them. */
  const relationsOf = ({ profile }: User) => server.getState(Chat).contacts.relationsOf(profile.uuid);

  server.addEndpoint<'getPrivacySettings'>(
    'GET /user/privacy/settings',
    requireSignIn(({ user }) => ok({ allowPhoneSearch: relationsOf(user).allowPhoneSearch })),
  );
  server.addEndpoint<'updatePrivacySettings'>(
    'POST /user/privacy/settings',
    requireSignIn(({ user, body }) => {
      // Only the boolean true allows the search; a missing value or the text 'true' turns it off.
      relationsOf(user).allowPhoneSearch = body.allowPhoneSearch === true;
      return ok({ allowPhoneSearch: relationsOf(user).allowPhoneSearch });
    }),
  );

  server.addEndpoint<'getFriendAddOption'>(
    'GET /user/privacy/friend-add-option',
    requireSignIn(({ user }) => ok({ friendAddOption: relationsOf(user).addOption })),
  );
  server.addEndpoint<'setFriendAddOption'>(
    'POST /user/privacy/friend-add-option',
    requireSignIn(({ user, body }) => {
      relationsOf(user).addOption = Number(body.friendAddOption);
      return ok({ friendAddOption: relationsOf(user).addOption });
    }),
  );

  server.addEndpoint<'getNotificationSettings'>(
    `GET ${NOTIFICATION_SETTINGS_PATH}`,
    requireSignIn(({ user }) => ok(notificationSettingsOf(user))),
  );
  // Merges the body into the stored settings: sending only `smsNotification: true` leaves the
  // other two switches as they were.
  server.addEndpoint<'updateNotificationSettings'>(
    `POST ${NOTIFICATION_SETTINGS_PATH}`,
    requireSignIn(({ user, body }) => ok(Object.assign(notificationSettingsOf(user), body))),
  );

  // Limited to POST because reading the settings uses the same path and must keep its normal
  // reply.
  const fakeNextChange = (data: object | null) => () =>
    server.fakeReplies.add({ method: 'POST', path: NOTIFICATION_SETTINGS_PATH, times: 1, body: ok(data) });
  server.addEvent('账户', '下一次改通知设置：回答里没有结果', fakeNextChange(null));
  // Answers with the initial values whatever the app sent, which looks like a refused change if
  // the app asked for others.
  server.addEvent(
    '账户',
    '下一次改通知设置：服务器不接受新值',
    fakeNextChange({ pushNotification: true, smsNotification: false, emailNotification: false }),
  );
}
