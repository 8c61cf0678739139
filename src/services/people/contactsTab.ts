import { trimmed } from '../../api/core/fields';

export type ContactsTab = 'friends' | 'requests' | 'groups' | 'blacklist' | 'phonebook';

const TAB_ALIASES: Record<string, ContactsTab> = {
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

/** Links and notices use several names for the same tab. An unknown name means the list of friends. */
export function normalizeContactsTab(value: unknown): ContactsTab {
  const name = trimmed(value).toLowerCase();
  return TABS.includes(name) ? (name as ContactsTab) : (TAB_ALIASES[name] ?? 'friends');
}
