/*
 * Stores privacy, friend and notification settings per person, and gives each of the three parts a
 * path to read it and one to change it.
 */
import type { NotificationSettings } from '../../src/api/account/preferences';
import type { Person } from '../core/people';
import { signedIn, type Platform } from '../core/Platform';
import { ok } from '../core/replies';

interface Preferences {
  privacy: { allowPhoneSearch: boolean };
  friends: { friendAddOption: number };
  notices: NotificationSettings;
}

/** What each person has chosen in the settings. */
export function preferences(platform: Platform): void {
  // The key is the person object itself, not an id, and an entry does not keep that object in
  // memory.
  const chosen = new WeakMap<Person, Preferences>();

  const of = (person: Person): Preferences => {
    // The defaults are stored at the first access, so a later change has an object to work on.
    const known = chosen.get(person) ?? {
      privacy: { allowPhoneSearch: true },
      friends: { friendAddOption: 1 },
      notices: { pushNotification: true, smsNotification: false, emailNotification: false },
    };
    chosen.set(person, known);
    return known;
  };

  // A change merges the sent fields into the stored part, leaves the rest alone and returns the
  // whole part.
  const area = (path: string, part: keyof Preferences) => {
    platform.on(
      `GET ${path}`,
      signedIn(({ person }) => ok(of(person)[part])),
    );
    platform.on(
      `POST ${path}`,
      signedIn(({ person, body }) => ok(Object.assign(of(person)[part], body))),
    );
  };
  area('/user/privacy/settings', 'privacy');
  area('/user/privacy/friend-add-option', 'friends');
  area('/user/notification/settings', 'notices');
}
