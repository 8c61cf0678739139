import { trimmed } from '../../api/core/fields';

export type ContactsTab = 'friends' | 'requests' | 'groups' | 'blacklist' | 'phonebook';

const OTHER_NAMES: Record<string, ContactsTab> = {
  friend: 'friends',
  group: 'groups',
  black: 'blacklist',
  phone: 'phonebook',
  view_requests: 'requests',
  request: 'requests',
  apply: 'requests',
  applications: 'requests',
};

const TABS: readonly string[] = ['friends', 'requests', 'groups', 'blacklist', 'phonebook'] satisfies ContactsTab[];

/** Links and notices name the parts of the contacts in more than one way. */
export function normalizeContactsTab(value: unknown): ContactsTab {
  const name = trimmed(value).toLowerCase();
  return TABS.includes(name) ? (name as ContactsTab) : (OTHER_NAMES[name] ?? 'friends');
}
