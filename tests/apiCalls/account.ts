/*
 * Pairs calls of account functions with the exact request each must produce. The constants supply
 * input that several rows share, and usually stand on both sides of a row, as argument and as
 * expected body. Where the two sides differ, the row pins down a conversion: a count of 9 is sent
 * as `count=6`, page 0 as `page=1` with `page_size=20`, and the id `a/b` as `a%2Fb`. Rows with `t`
 * hold only if that value comes out as 1000, as text in bodies. `satisfies` checks names and
 * argument types, yet keeps the precise type of the table.
 */
import type { CallTable } from './CallTable';

/**
 * Passed as one nested object under the key `deviceInfo`, and expected back with the same eight
 * fields. As both sides of a row use this constant, a changed value here changes the argument and
 * the expectation together. `as const` keeps `deviceType` as the literal 'ios', which would
 * otherwise widen to `string`. The rows for `wechatLogin` and `appleBindPhone` omit the device,
 * and their expected bodies then have no such key. `registerDevice` writes its own 'd1', so a new
 * id here doesn't reach that row.
 */
const deviceInfo = {
  deviceId: 'd1',
  deviceName: '小雨的手机',
  deviceType: 'ios',
  deviceModel: 'M',
  deviceBrand: 'B',
  osVersion: '18',
  appVersion: '1.0.0',
  userAgent: 'u',
} as const;

/**
 * For `appleLogin` these fields are spread beside `deviceInfo`, so the expected body is flat.
 * `appleLinkAccount` sends them alone. The two nulls must stay in the body, since JSON keeps a
 * null but drops an undefined field. The row of `reportUser` shows the other case: its
 * `reportContent` is undefined and is absent from the expected body.
 */
const apple = { identityToken: 'i', userIdentifier: 'u', email: null, fullName: null };
/**
 * Spread into the rows that prove ownership of a phone by a code, such as login, password reset
 * and payment password. The values have no outer spaces, so these rows say nothing about trimming.
 * `updatePhone` covers that with its own values: ' 13800000002' becomes '13800000002', '123456 '
 * becomes '123456', and the blank `oldPhoneCode` is left out. The code is text here.
 * `submitDeactivation` takes the number 123456 and must still send the text '123456'.
 */
const phoneCode = { phone: '13800000001', code: '123456' };

/**
 * Must reach the server unchanged, both when an address is created and when it is updated. For an
 * update, the id 3 goes into the path and isn't added to the body. With one coordinate null and
 * the other 106.7, the rows cover an empty and a set value at once, and the null must not be
 * dropped. Without `as const`, `is_default` has the type `number`, so narrowing the parameter to 0
 * or 1 would stop these rows from compiling.
 */
const address = {
  receiver_name: '林晓雨',
  mobile: '13800000001',
  province: '贵州省',
  city: '贵阳市',
  district: '南明区',
  detail_address: '花果园 1 号',
  is_default: 1,
  latitude: null,
  longitude: 106.7,
};

/**
 * `as const` keeps `item_type` as the literal 'shop' instead of `string`. The id is the text '7'
 * and must stay text in the body, whereas `addHistory` passes the number 7 and expects a number.
 * The 7 in `deleteFavorite` is written separately and ends up in the path, so changing the id here
 * leaves that row as it is.
 */
const favorite = { item_type: 'shop', item_id: '7', item_name: '面馆', item_image: 'a.jpg' } as const;

/** Expected requests of the functions for users and their accounts. */
export const accountCalls = {
  checkNewUser: [['13800000001'], 'GET account/user/login/check-new-user?phone=13800000001'],
  validateReferralCode: [[' AB12 '], 'POST account/user/login/validate-referral-code', { referralCode: 'AB12' }],
  sendVerificationCode: [
    [{ phone: '13800000001', type: 'login' }],
    'POST account/user/sms/send',
    { phone: '13800000001', type: 'login' },
  ],
  smsLogin: [
    [{ ...phoneCode, countryCode: '86', deviceInfo }],
    'POST account/user/sms/login',
    { ...phoneCode, countryCode: '86', deviceInfo },
  ],
  passwordLogin: [
    [{ phone: '13800000001', password: 'p', deviceInfo }],
    'POST account/user/password/login',
    { phone: '13800000001', password: 'p', deviceInfo },
  ],
  wechatLogin: [[{ code: 'w' }], 'POST account/user/wechat/sms-login', { code: 'w' }],
  wechatAppLogin: [[{ code: 'w', deviceInfo }], 'POST account/user/wechat/login', { code: 'w', deviceInfo }],
  appleLogin: [[{ ...apple, deviceInfo }], 'POST account/user/apple/login', { ...apple, deviceInfo }],
  wechatBindPhone: [
    [{ ...phoneCode, countryCode: '86', bindTicket: 't', deviceInfo }],
    'POST account/user/wechat/bind-phone',
    { ...phoneCode, countryCode: '86', bindTicket: 't', deviceInfo },
  ],
  appleBindPhone: [[{ bindTicket: 't' }], 'POST account/user/apple/bind-phone', { bindTicket: 't' }],
  verifyResetCode: [[phoneCode], 'POST account/user/security/verify-reset-code', phoneCode],
  resetPassword: [
    [{ ...phoneCode, newPassword: 'n' }],
    'POST account/user/password/reset',
    { ...phoneCode, newPassword: 'n' },
  ],

  changePassword: [
    [{ ...phoneCode, newPassword: 'n' }],
    'POST account/user/password/change',
    { ...phoneCode, newPassword: 'n' },
  ],
  setPaymentPassword: [
    [{ ...phoneCode, paymentPassword: '123456' }],
    'POST account/user/payment-password/set',
    { ...phoneCode, paymentPassword: '123456' },
  ],
  verifyPaymentPassword: [['123456'], 'POST account/user/payment-password/verify', { paymentPassword: '123456' }],
  updatePhone: [
    [{ phone: ' 13800000002', code: '123456 ', oldPhoneCode: '  ' }],
    'POST account/user/security/update-phone',
    { phone: '13800000002', code: '123456' },
  ],
  wechatLinkAccount: [[{ code: 'w' }], 'POST account/user/wechat/link', { code: 'w' }],
  wechatUnlinkAccount: [[{ code: '123456' }], 'POST account/user/wechat/unlink', { code: '123456' }],
  appleLinkAccount: [[apple], 'POST account/user/apple/link', apple],
  appleUnlinkAccount: [[{ code: '123456' }], 'POST account/user/apple/unlink', { code: '123456' }],
  sendDeactivateCode: [[], 'POST account/user/security/send-deactivate-code', {}],
  submitDeactivation: [[123456], 'POST account/user/security/submit-deactivation', { code: '123456' }],
  getDevices: [[], 'GET account/user/security/devices?t=1000'],
  removeDevice: [['a/b'], 'DELETE account/user/security/devices/a%2Fb?t=1000'],
  getLoginHistory: [
    [2, 20, 'failed'],
    'GET account/user/security/login-history?t=1000&page=2&pageSize=20&filter=failed',
  ],
  registerDevice: [[{ deviceId: 'd1' }], 'POST account/user/security/register-device', { deviceId: 'd1', t: '1000' }],
  logLogin: [[{ method: 'sms' }], 'POST account/user/security/login-log', { method: 'sms', t: '1000' }],
  updateDeviceActive: [['d1'], 'POST account/user/security/update-device-active', { deviceId: 'd1', t: '1000' }],

  getUserProfile: [[], 'GET account/user/profile'],
  getConsumerAccount: [[], 'GET account/user/consumer-account'],
  updateProfile: [[{ nickname: '小雨' }], 'PUT account/user/profile', { nickname: '小雨' }],
  getRealnameAuthStatus: [[], 'GET account/user/realname/status'],
  getRealnameIdCardForMerchant: [[], 'GET account/user/realname/id-card-for-merchant'],
  submitRealnameAuth: [
    [{ realName: '林', idCard: '5', idCardFrontUrl: 'f', idCardBackUrl: 'b', selfieUrl: 's' }],
    'POST account/user/realname/submit',
    { realName: '林', idCard: '5', idCardFrontUrl: 'f', idCardBackUrl: 'b', selfieUrl: 's' },
  ],

  getAvatarUploadCredentials: [[], 'GET account/user/cos/avatar-credentials'],
  getChatMediaUploadCredentials: [
    ['image', 'a.jpg'],
    'GET account/user/cos/chat-media-credentials?mediaType=image&fileName=a.jpg',
  ],
  getUserUploadCredentials: [['report', 9], 'GET account/user/cos/user-upload-credentials?scope=report&count=6'],
  getRealnameIdUploadCredentials: [['selfie'], 'GET account/user/cos/realname-id-credentials?side=selfie'],

  getAddresses: [[], 'GET account/user/addresses'],
  createAddress: [[address], 'POST account/user/addresses', address],
  updateAddress: [[3, address], 'PUT account/user/addresses/3', address],
  deleteAddress: [[3], 'DELETE account/user/addresses/3'],
  setDefaultAddress: [[3], 'PUT account/user/addresses/3/set-default'],

  getPrivacySettings: [[], 'GET account/user/privacy/settings'],
  updatePrivacySettings: [
    [{ allowPhoneSearch: false }],
    'POST account/user/privacy/settings',
    { allowPhoneSearch: false },
  ],
  getFriendAddOption: [[], 'GET account/user/privacy/friend-add-option'],
  setFriendAddOption: [[0], 'POST account/user/privacy/friend-add-option', { friendAddOption: 0 }],
  getNotificationSettings: [[], 'GET account/user/notification/settings'],
  updateNotificationSettings: [
    [{ smsNotification: true }],
    'POST account/user/notification/settings',
    { smsNotification: true },
  ],

  getFavorites: [[{ page: 0 }], 'GET account/user/favorites?item_type=all&page=1&page_size=20'],
  addFavorite: [[favorite], 'POST account/user/favorites', favorite],
  deleteFavorite: [[7], 'DELETE account/user/favorites/7'],
  getHistory: [
    [{ item_type: 'video', page: 2, page_size: 10 }],
    'GET account/user/history?item_type=video&page=2&page_size=10',
  ],
  addHistory: [[{ item_id: 7 }], 'POST account/user/history', { item_id: 7 }],
  deleteHistory: [[7], 'DELETE account/user/history/7'],
  clearHistory: [[], 'DELETE account/user/history?item_type=all'],

  searchUser: [[{ phone: '13800000002' }], 'POST account/user/search', { phone: '13800000002' }],
  addFriend: [
    [{ targetUserId: 'u2', message: '' }],
    'POST account/user/friend/add',
    { targetUserId: 'u2', message: '' },
  ],
  scanAddFriend: [[{ qrToken: 'q' }], 'POST account/user/friend/scan-add', { qrToken: 'q' }],
  addFriendByQRCode: [[{ code: 'q' }], 'POST account/user/friend/add-by-qrcode', { code: 'q' }],
  ensureMerchantContact: [['u3'], 'POST account/user/friend/ensure-merchant-contact', { merchantOwnerUuid: 'u3' }],
  ensureCsContact: [['service1'], 'POST account/user/friend/ensure-cs-contact', { staffImUid: 'service1' }],
  deleteCsContact: [['service1'], 'POST account/user/friend/delete-cs-contact', { staffImUid: 'service1' }],
  deleteFriend: [['u2'], 'POST account/user/friend/delete', { targetUserId: 'u2' }],
  getContactsCheck: [[['13800000002']], 'POST account/user/friend/contacts-check', { phones: ['13800000002'] }],
  getFriendRequests: [[{ type: 'all' }], 'GET account/user/friend/requests?type=all'],
  respondFriendRequest: [
    [{ requestId: 5, action: 'accept' }],
    'POST account/user/friend/request/respond',
    { requestId: 5, action: 'accept' },
  ],
  cancelFriendRequest: [[5], 'POST account/user/friend/request/cancel', { requestId: 5 }],
  getFriendList: [[], 'GET account/user/friend/list'],
  getFriendProfile: [['u2'], 'GET account/user/friend/profile?im_uid=u2'],
  getUsersBatchInfo: [[['u2', 'u3']], 'POST account/user/friend/users-batch-info', { userIds: ['u2', 'u3'] }],
  getBlacklist: [[], 'GET account/user/friend/blacklist'],
  checkCanReportUser: [['u2'], 'GET account/user/friend/report-check?reportedUserId=u2'],
  reportUser: [
    [{ reportedUserId: 'u2', reportType: 'spam', reportContent: undefined }],
    'POST account/user/friend/report',
    { reportedUserId: 'u2', reportType: 'spam' },
  ],
} satisfies Partial<CallTable>;
