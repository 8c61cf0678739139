/** How friend requests to the user are handled. `value` is the server's number for the option. */
export interface FriendAddOption {
  value: number;
  label: string;
  description: string;
}

const NEEDS_APPROVAL: FriendAddOption = { value: 1, label: '需要同意', description: '添加我为好友时需要我同意' };

export const FRIEND_ADD_OPTIONS: FriendAddOption[] = [
  { value: 0, label: '不需要', description: '允许任何人添加我为好友，无需验证' },
  NEEDS_APPROVAL,
  { value: 2, label: '拒绝任何添加', description: '拒绝任何人添加我为好友' },
];

/**
 * Returns the option for the server's number. A missing or unknown number means that the user has to approve requests.
 */
export const findFriendAddOption = (value: unknown) =>
  FRIEND_ADD_OPTIONS.find((option) => option.value === value) ?? NEEDS_APPROVAL;
