/** How requests to become the user's friend are handled, as the platform numbers it. */
export interface FriendAddOption {
  value: number;
  label: string;
  description: string;
}

const ASKED: FriendAddOption = { value: 1, label: '需要同意', description: '添加我为好友时需要我同意' };

export const FRIEND_ADD_OPTIONS: FriendAddOption[] = [
  { value: 0, label: '不需要', description: '允许任何人添加我为好友，无需验证' },
  ASKED,
  { value: 2, label: '拒绝任何添加', description: '拒绝任何人添加我为好友' },
];

/** What the platform doesn't say, or says in a way that is not known here, asks the user. */
export const friendAddOptionOf = (value: unknown) =>
  FRIEND_ADD_OPTIONS.find((option) => option.value === value) ?? ASKED;
