import type { CallTable } from './CallTable';

const receiver = { receiver_name: '林晓雨', receiver_phone: '13800000001', receiver_address: '花果园 1 号' };

const feedEntry = {
  publisher_user_uuid: 'u2',
  publisher_nickname: '雨',
  video_url: 'a.mp4',
  title: '早市',
  duration_seconds: null,
  sort_order: 0,
};

/** Expected requests of the functions for group buys, bargains, the 达人 exam and videos. */
export const talentCalls = {
  getTalentGroupBuyProducts: [
    [{ q: ` ${'杯'.repeat(70)}`, keyword: '碗' }],
    `GET base/api/public/talent-group-buy-products?q=${'杯'.repeat(64)}`,
  ],
  createTalentGroupBuyOrder: [[5], 'POST base/api/public/talent-group-buy-orders', { product_id: 5, spec_index: 0 }],
  getMyTalentGroupBuyOrders: [[], 'GET base/api/public/talent-group-buy-orders/my?page=1&page_size=20'],
  getMyJoinedTalentGroupBuyOrders: [
    [{ page: 2 }],
    'GET base/api/public/talent-group-buy-orders/my-joined?page=2&page_size=20',
  ],
  getTalentGroupBuyOrderDetail: [[6], 'GET base/api/public/talent-group-buy-orders/detail?order_id=6'],
  getTalentGroupBuyOrderByShareUuid: [['g/1'], 'GET base/api/public/talent-group-buy-orders/by-uuid/g%2F1'],
  joinTalentGroupBuyOrder: [
    ['g1', Object.assign({ uuid: 'another' }, receiver)],
    'POST base/api/public/talent-group-buy-orders/join',
    { ...receiver, uuid: 'g1' },
  ],
  getTalentGroupBuyMyParticipant: [[6], 'GET base/api/public/talent-group-buy-orders/participant/me?order_id=6'],
  getTalentGroupBuyRoster: [[6, 'g1'], 'GET base/api/public/talent-group-buy-orders/roster?order_id=6&share_uuid=g1'],
  createTalentGroupBuyJoinPayOrder: [
    [8, 'alipay', false],
    'POST base/api/public/talent-group-buy-orders/join/pay/create',
    { participant_id: 8, pay_channel: 'alipay' },
  ],
  confirmTalentGroupBuyJoinPay: [
    [8],
    'POST base/api/public/talent-group-buy-orders/join/pay/confirm',
    { participant_id: 8 },
  ],
  cancelTalentGroupBuyOrder: [
    [6, '买错了'],
    'POST base/api/public/talent-group-buy-orders/cancel',
    { order_id: 6, reason: '买错了' },
  ],
  cancelTalentGroupBuyParticipant: [
    [6, ''],
    'POST base/api/public/talent-group-buy-orders/participant/cancel',
    { order_id: 6 },
  ],
  requestTalentGroupBuyRefund: [
    [6, 'promoter'],
    'POST base/api/public/talent-group-buy-orders/refund/request',
    { order_id: 6, role: 'promoter' },
  ],
  createTalentGroupBuyPayOrder: [
    [6, 'alipay'],
    'POST base/api/public/talent-group-buy-orders/pay/create',
    { order_id: 6, pay_channel: 'alipay' },
  ],
  confirmTalentGroupBuyPay: [[6], 'POST base/api/public/talent-group-buy-orders/pay/confirm', { order_id: 6 }],
  updateTalentGroupBuyOrderReceiver: [
    [6, Object.assign({ order_id: 99 }, receiver)],
    'POST base/api/public/talent-group-buy-orders/receiver',
    { ...receiver, order_id: 6 },
  ],

  getTalentCutOneProducts: [[{ keyword: '  ' }], 'GET base/api/public/talent-cut-one-products'],
  createTalentCutOneOrder: [
    [5, 24, 1],
    'POST base/api/public/talent-cut-one-orders',
    { product_id: 5, spec_index: 1, end_hours: 24 },
  ],
  getMyTalentCutOneOrders: [[], 'GET base/api/public/talent-cut-one-orders/my?page=1&page_size=20'],
  getTalentCutOneOrderDetail: [[6], 'GET base/api/public/talent-cut-one-orders/detail?order_id=6'],
  getTalentCutOneOrderByShareUuid: [['c1'], 'GET base/api/public/talent-cut-one-orders/by-uuid/c1'],
  cancelTalentCutOneOrder: [[6, ''], 'POST base/api/public/talent-cut-one-orders/cancel', { order_id: 6 }],
  requestTalentCutOneRefund: [
    [6, '不想要'],
    'POST base/api/public/talent-cut-one-orders/refund/request',
    { order_id: 6, reason: '不想要' },
  ],
  helpTalentCutOneOrder: [['c1'], 'POST base/api/public/talent-cut-one-orders/help', { uuid: 'c1' }],
  createTalentCutOnePayOrder: [
    [6, 'alipay'],
    'POST base/api/public/talent-cut-one-orders/pay/create',
    { order_id: 6, pay_channel: 'alipay' },
  ],
  confirmTalentCutOnePay: [[6], 'POST base/api/public/talent-cut-one-orders/pay/confirm', { order_id: 6 }],

  getTalentAssessmentAgreement: [[], 'GET base/api/public/talent-assessment/agreement'],
  getTalentAssessmentProgress: [[], 'GET base/api/public/talent-assessment/progress'],
  getTalentAssessmentPracticeQuestions: [[], 'GET base/api/public/talent-assessment/practice-questions'],
  postTalentAssessmentPracticeComplete: [[], 'POST base/api/public/talent-assessment/practice-complete', {}],
  getTalentAssessmentPapers: [[], 'GET base/api/public/talent-assessment/papers'],
  postTalentAssessmentExamStart: [[2], 'POST base/api/public/talent-assessment/exam/start', { paper_id: 2 }],
  postTalentAssessmentExamSubmit: [
    [4, { 11: 'A,C' }],
    'POST base/api/public/talent-assessment/exam/submit',
    { attempt_id: 4, answers: { 11: 'A,C' } },
  ],
  postTalentAssessmentContractSign: [
    [{ agreement_version: 'v1', signature_image: 's.png' }],
    'POST base/api/public/talent-assessment/contract/sign',
    { agreement_version: 'v1', signature_image: 's.png' },
  ],
  getTalentSquareTasks: [
    [{ city_id: 3, page_size: 10 }],
    'GET base/api/public/talent-square-tasks?city_id=3&page=1&page_size=10',
  ],
  getTalentSquareTaskDetail: [[9], 'GET base/api/public/talent-square-tasks/detail?taskId=9'],
  claimTalentSquareTask: [
    [Object.assign({ extra: 1 }, { taskId: 9, openId: 'o1', mobile: '13800000001' })],
    'POST base/api/public/talent-square-tasks/claim',
    { taskId: 9, openId: 'o1', mobile: '13800000001' },
  ],
  getTalentSquareTaskClaimStatus: [[9], 'GET base/api/public/talent-square-tasks/claim-status?taskId=9'],
  getTalentSquareTaskMyClaims: [[], 'GET base/api/public/talent-square-tasks/my-claims?page=1&page_size=20'],
  getTalentSquareTaskClaimInstallmentPlans: [[9], 'GET base/api/public/talent-square-tasks/claim/9/installment-plans'],
  getTalentStats: [[0], 'GET base/api/public/talent-stats'],
  getTalentTutorialVideos: [[], 'GET base/api/public/talent-tutorial-videos'],

  getVideoDetail: [['v/1'], 'GET base/api/public/videos/v%2F1'],
  getVideoFeed: [[{ page: 3, page_size: 10 }], 'GET base/api/public/videos/feed?page=3&page_size=10'],
  likeVideo: [['v1'], 'POST base/api/public/videos/v1/like', {}],
  shareVideo: [['v1'], 'POST base/api/public/videos/v1/share'],
  reportVideoView: [['v1'], 'POST base/api/public/videos/v1/view'],
  getVideoAuthorProfile: [['u 2'], 'GET base/api/public/videos/authors/u%202/profile'],
  getVideoAuthorVideos: [['u2'], 'GET base/api/public/videos/authors/u2/videos?page=1&page_size=20&sort=latest'],
  followVideoAuthor: [['u2', 'follow'], 'POST base/api/public/videos/authors/u2/follow', { action: 'follow' }],
  getVideoAuthorFollowers: [['u2'], 'GET base/api/public/videos/authors/u2/followers?page=1&page_size=20&keyword='],
  getVideoAuthorFollowing: [
    ['u2', { keyword: '雨' }],
    'GET base/api/public/videos/authors/u2/following?page=1&page_size=20&keyword=雨',
  ],
  getVideoUploadCredentials: [
    ['video', 'a.mp4'],
    'GET base/api/public/videos/upload-credentials?mediaType=video&fileName=a.mp4',
  ],
  getMyVideos: [[{ status: 0 }], 'GET base/api/public/videos/my?status=0&page=1&page_size=20'],
  submitVideo: [
    [{ video_url: 'a.mp4', title: '早市' }],
    'POST base/api/public/videos/submit',
    { video_url: 'a.mp4', title: '早市' },
  ],
  getVideosList: [[], 'GET base/api/videos?page=1&page_size=20'],
  createVideo: [[feedEntry], 'POST base/api/videos', feedEntry],
} satisfies Partial<CallTable>;
