/** Returns the error message for a new login password, or undefined if the password is valid. */
export function findPasswordProblem(password: string, repeated: string): string | undefined {
  if (!password.trim()) return '请输入新密码';
  if (password.length < 8 || password.length > 20) return '密码长度为8-20位';
  if (!/^[A-Za-z0-9]+$/.test(password)) return '密码只能包含数字和字母';
  if (!/[A-Za-z]/.test(password)) return '密码需包含至少一个字母';
  if (!/\d/.test(password)) return '密码需包含至少一个数字';
  return password === repeated ? undefined : '两次输入的密码不一致';
}

/** Returns the error message for a new payment password, or undefined if the password is valid. */
export function findPaymentPasswordProblem(password: string, repeated: string): string | undefined {
  if (!password) return '请输入支付密码';
  if (!/^\d{6}$/.test(password)) return '支付密码为6位纯数字';
  return password === repeated ? undefined : '两次输入的支付密码不一致';
}

/**
 * Tells iPhones which passwords they may suggest. Without these rules, they suggest passwords with hyphens, which
 * aren't allowed.
 */
export const PASSWORD_RULES = 'minlength: 8; maxlength: 20; required: lower; required: upper; required: digit;';
