// How people come to each page of the app, and words that stand there alone. Types ask for a new route's row.
import type { Platform } from '../../sandbox/core/Platform';
import { TerminalMall } from '../../sandbox/mall/TerminalMall';
import { CounterOrders } from '../../sandbox/payment/CounterOrders';
import { shopOwnedBy } from '../../sandbox/shops/shopList';
import type { BuzMainTabsParamList, BuzOnlyParamList } from '../../src/services/navigation/businessRoutes';
import type { MainTabsParamList, RootStackParamList } from '../../src/services/navigation/routes';
import { counters, shareOf } from '../counters';

const CONSUMER = '13800000001';
const MERCHANT = '13800000002';
const AGENT = '13800000003';
/** A talent, whose applications as a merchant and as an agent were refused. */
const TALENT = '13800000004';

/** The routes of a navigator within others. */
type Within<Path extends string, Routes> = { [Name in keyof Routes & string as `${Path}/${Name}`]: Routes[Name] };

type Pages = Omit<RootStackParamList, 'MainTabs'> &
  Within<'MainTabs', MainTabsParamList> &
  Within<'Buz', Omit<BuzOnlyParamList, 'BuzMainTabs'>> &
  // Nobody can choose the role of a factory yet.
  Omit<Within<'Buz/BuzMainTabs', BuzMainTabsParamList>, `${string}/Factory${string}`>;

export type PageName = keyof Pages;

interface Way<Params = object | undefined> {
  words: string;
  /** The phone number of whoever opens it: a merchant on the business side, else a consumer. */
  as?: string;
  with?: Params | ((platform: Platform) => Params);
  /** The page that leads there, and what is pressed on it one after the other. */
  from?: [page: PageName, ...presses: (string | RegExp)[]];
}

/** As `scripts/bundles.mjs` sets it. */
const FILED = 'App备案号：黔ICP备2026000001号-1A';

const XU = { userId: 'person-xu', nickname: '许佳宁' };

const paidOrder = (platform: Platform) =>
  platform
    .of(CounterOrders)
    .known()
    .find(({ person, payouts }) => person.profile.phone === CONSUMER && payouts.length > 0)!;

function fillCart(platform: Platform): undefined {
  const shop = String(shopOwnedBy('person-chen')!.id);
  platform.of(TerminalMall).put(shop, { goodsId: 8001, quantity: 1 });
}

const ways: { [Name in PageName]: string | Way<Pages[Name]> } = {
  'MainTabs/Home': '搜索店铺',
  'MainTabs/Video': '我的关注',
  'MainTabs/Talent': '好友扫码付款，佣金怎么算',
  'MainTabs/Message': '我带了水果，你带点水就行',
  'MainTabs/Profile': '马上赚钱',

  // Home and sign-in
  Login: '微信登录',
  ForgotPassword: '请输入手机号',

  // The own account
  Settings: '账户设置',
  EditProfile: '点击更换头像',
  AccountSecurity: '账号安全等级',
  RealNameAuth: '为什么要实名认证？',
  DeviceManagement: '设备管理说明',
  LoginHistory: '成功登录',
  Address: '欧阳沈知夏（妈妈）',
  AddAddress: '收货人信息',
  About: FILED,
  PrivacyPolicy: 'Lumora隐私政策',
  UserAgreement: 'Lumora用户协议',

  // Places
  CitySelect: '我的地址',
  MapPicker: '附近地址',

  // Shops and goods
  PlateListPage: { words: '全部商家类型', with: { plateKey: '1', plateName: '美食' } },
  ShopSearch: '全站搜索店铺（名称/地址）',
  ShopSimpleDetail: { words: '查看店铺资质', from: ['MainTabs/Home', /^花溪牛肉粉/] },
  ShopDetail: { words: '招牌酸汤', with: { shopId: '275002' } },
  ProductDetail: { words: '库存充足', from: ['ShopDetail', '贵州辣子鸡'] },
  TakeoutPage: '超低价精选',
  CategoryList: '特色服务',
  ActivityDetail: '拼团进度',
  DynamicDetail: '许明辉',
  Favorite: '当季混合花束',
  History: '暂无浏览记录',
  InAppWeb: { words: '加载中...', with: { url: 'http://platform.test/agreement' } },
  MarketingPromo: { words: '冬日嗦粉季', with: { slug: 'winter-noodles' } },

  // Paying at a counter
  ScanCode: '手电筒',
  PayWithCoupon: { words: '向该商家使用消费券付款', with: { share: shareOf(counters.takesCoupons), amount: 38.5 } },
  OfflineCashierPayResult: {
    words: '感谢您的付款',
    with: (platform) => ({
      orderNo: paidOrder(platform).orderNo,
      merchantName: '慢时光咖啡',
      payMode: 'coupon',
      amount: 38.5,
    }),
  },
  PaymentCode: '请向商家出示二维码',

  // Wallet, orders and dividends
  Wallet: '有效分红权总额',
  Coupon: '历史消费券结转',
  CouponRecordDetail: { words: '消费商家', from: ['Coupon', '分红到账'] },
  DividendRight: { words: '冻结原因：', from: ['ConsumptionTrajectory', '查看本期我的分红订单'] },
  ConsumptionTrajectory: '本期订单',
  DividendOrders: '暂无本期分红订单',
  OrderDividendSchedule: {
    words: '分红池期数',
    with: (platform) => ({ orderId: paidOrder(platform).id, fromRole: 'consumer' }),
  },
  Orders: '线上订单',
  OfflineOrderDetail: { words: '城市/地区', with: (platform) => ({ orderId: paidOrder(platform).id }) },
  OrderRate: {
    words: '草莓蛋糕',
    with: { orderData: { orderId: '1', shopName: '慢时光咖啡', products: [{ id: '1', name: '草莓蛋糕' }] } },
  },
  BankCard: '农业银行',
  AddBankCard: '持卡人姓名',
  WithdrawCoupon: '农业银行',
  UnifiedWithdraw: { words: '农业银行', with: { role: 'consumer' } },
  UnifiedWithdrawRecords: { words: '银行卡户名与实名信息不一致', with: { role: 'consumer' } },

  // Chat
  SingleChat: { words: '那就改成看电影吧', with: XU },
  GroupChat: {
    words: '我！早上八点北门集合',
    with: { groupId: 'hiking', groupName: '周末爬山小分队', memberCount: 4 },
  },
  ChatSettings: { words: '清空聊天记录', with: XU },
  ChatSearch: { words: '输入关键词搜索与对方的聊天记录', with: XU },
  MyQRCode: '扫一扫上面的二维码，添加我为好友',

  // People and notices
  Contacts: '顾南星',
  AddFriend: '输入手机号搜索好友',
  FriendDetail: { words: '备注名', with: { userId: 'person-gu' } },
  SystemNotification: { words: '感谢光临，分红权益已经生效。', with: { userID: 'vaxo_orders' } },
  SystemNotificationSettings: '清空所有记录',
  DarenNotification: '达人招募',

  // Talent campaigns
  DrGroupBuyDetail: { words: '好友通过分享卡片即可参团。', with: { orderId: 20_418 } },
  DrCutOneDetail: { words: '助力记录', from: ['DrMyActivities', '砍一刀', /^一束花艺/] },
  DrTalentProductDetail: { words: '发起拼团', from: ['MainTabs/Talent', '拼团', /^一束花艺/] },
  DrMyActivities: '砍一刀',

  // Talent centre
  Promote: { words: '好友首次到店消费奖励', as: TALENT },
  PromoteRecordDetail: { words: '业务编号', as: TALENT, from: ['Promote', /慢时光咖啡/] },
  ReferralUsers: { words: '总人数', as: TALENT },
  TalentRules: '达人拼团规则（用户版）',
  TalentRulesDetail: {
    words: '好友在线下门店付款成功后，佣金自动转入消费券余额，可用于消费及提现。',
    from: ['TalentRules', '达人佣金多久到账？'],
  },
  MedalWall: { words: '已点亮', as: TALENT },
  DarenAssessment: { words: '我的签约', as: TALENT, with: { initialTab: 'sign' } },

  // Videos
  VideoDetail: '我的关注',
  VideoAuthorProfile: { words: '最新发布', with: { authorUuid: 'person-azhe' } },
  VideoAuthorRelations: { words: '我关注', with: { authorUuid: 'person-azhe', tab: 'fans' } },
  PostVideo: '点击选择视频',
  MyVideos: '从黔灵山下来，先嗦一碗粉',

  // Membership
  MemberCenter: '每升一级，都算数',
  MemberLevelUpgradeActivity: { words: '活动期内每升一级，都算数', with: { activityUuid: 'race-1' } },
  DiamondLedger: '完成一次线下付款',
  DiamondExchange: { words: '库存不限', with: { productUuid: 'good-2' } },
  MemberOrderRecords: '领取链接',
  MemberOrderDetail: { words: '当季混合花束', with: { orderUuid: '4c1f08e2-71aa-4f0b-9c36-02d58be7a915' } },
  Lottery: '参与抽奖，赢取好礼',

  // Help
  Service: '消费券为什么没有到账？',
  Help: '达人推广',
  HelpDetail: {
    words: '请到“账户安全”重新设置支付密码，凭手机验证码即可。',
    from: ['Help', /^忘记支付密码/],
  },

  // The business side
  Merchant: '商家入驻申请',
  Buz: '请选择入口',
  'Buz/BuzMainTabs/Home': '线下今日盈利',
  'Buz/BuzMainTabs/ShopManage': '餐饮美食',
  'Buz/BuzMainTabs/Message': '分红权有新的入账',
  'Buz/BuzMainTabs/Profile': '商家账户',
  'Buz/BuzMainTabs/AgentHome': { words: '地区信息', as: AGENT, from: ['Buz', /^代理商/] },
  'Buz/BuzMainTabs/AgentShop': { words: '花果园丝娃娃', as: AGENT, from: ['Buz/BuzMainTabs/AgentHome', '店铺'] },
  'Buz/BuzMainTabs/AgentStatistics': {
    words: '今日新增商家',
    as: AGENT,
    from: ['Buz/BuzMainTabs/AgentHome', '统计面板'],
  },
  'Buz/BuzMainTabs/AgentProfile': { words: '申请记录资料', as: AGENT, from: ['Buz/BuzMainTabs/AgentHome', '我的'] },

  // Ways in, and the account
  'Buz/BuzLogin': '我要成为代理商',
  'Buz/BuzAbout': FILED,
  'Buz/ChangePassword': '获取验证码',
  'Buz/BuzAccountSecurity': '账号安全等级',
  'Buz/LanguageSettings': '简体中文',
  'Buz/BuzServiceAgreement': 'Lumora商家服务条款',
  'Buz/BuzPrivacyPolicy': 'Lumora隐私政策',
  'Buz/BuzForgotPassword': '请输入手机号',
  'Buz/HelpCenter': '顾客付的钱什么时候到账？',
  'Buz/CustomerService': '如何提现？',
  'Buz/Feedback': '反馈类型',

  // Wallet
  'Buz/BuzWallet': '我的分红权',
  'Buz/BuzDividendRight': '分红中',
  'Buz/WalletDetails': '应退手续费冲回',
  'Buz/BuzWalletTransactionDetail': { words: '业务类型', from: ['Buz/WalletDetails', /^(消费收款|应退手续费)$/] },
  'Buz/AggregatePayOrders': '消费券合计',
  'Buz/AggregatePayOrderDetail': { words: '整单金额', from: ['Buz/AggregatePayOrders', /^LM20/] },
  'Buz/BuzWithdrawAccount': '提现账户要求',
  'Buz/BuzSettlementAccount': '法人私卡结算',
  'Buz/BuzAddWithdrawAccount': '持卡人/户名',
  'Buz/BuzAddAgentWithdrawAccount': { words: '持卡人/户名（法人代表）', as: AGENT },
  'Buz/BuzAgentWithdrawAccount': { words: '贵阳云栖商务服务有限公司', as: AGENT },
  'Buz/BuzUnifiedWithdraw': { words: '店铺消费券', with: { role: 'merchant', stack: 'buz' } },
  'Buz/BuzUnifiedWithdrawRecords': { words: '银行卡状态异常', with: { role: 'merchant', stack: 'buz' } },
  'Buz/DepositPay': '应缴保证金（元）',

  // Shop and goods
  'Buz/ShopSettings': '店铺形象',
  'Buz/MyShopList': '酸汤鱼馆（总店）',
  'Buz/BindNewShop': '请输入店铺的手机号码进行绑定',
  'Buz/ShopGoods': '上架中',
  'Buz/ShopGoodsDetail': { words: '让利与分红', from: ['Buz/ShopGoods', '折耳根炒腊肉'] },
  'Buz/ShopGoodsEdit': { words: '选择自定义菜单（选填）', from: ['Buz/ShopGoods', '编辑'] },
  'Buz/MaterialLibrary': '我的素材',
  'Buz/ReviewManage': '凯里红酸汤鱼（两人份）',
  'Buz/VideoManage': '这碗粉比我的脸还大',
  'Buz/ReplenishDetail': '暂无补货提醒',
  'Buz/TodoDetail': '暂无待办事项',
  'Buz/NotificationDetail': '暂无通知',

  // Orders and collection
  'Buz/ScanReceive': '收款金额',
  'Buz/QRReceive': '收款金额（选填）',
  'Buz/ShopOrders': '红酸汤双人锅',
  'Buz/ShopOrderDetail': { words: '等待您接单', with: { id: '2' } },
  'Buz/OrderDetail': { words: '等待您接单', with: { id: '2' } },
  'Buz/OrderReceiving': '酸汤肥牛单人锅',
  'Buz/RiderTrack': { words: '配送中', from: ['Buz/ShopOrders', '查看骑手'] },
  'Buz/LogisticsDetail': { words: '山城快运', from: ['Buz/UnionOrders', /物流/] },
  'Buz/ShopOfflineOrders': '统计期间',
  'Buz/ShopOfflineOrderDetail': { words: '费用信息', from: ['Buz/ShopOfflineOrders', /^LM20/] },
  'Buz/ShopPaymentCode': '推荐使用云音响播放收款信息',
  'Buz/ShopOfflineProfitSetting': { words: '提交申请', with: { profitRatio: 15, changeCountThisYear: 1 } },

  // Procurement and marketing
  'Buz/ShopWindow': '推荐商品',
  'Buz/UnionMall': '联盟好货，一件代发',
  'Buz/UnionSelect': '选品中心',
  'Buz/UnionProductDetail': { words: '来自工厂', from: ['Buz/UnionSelect', /^竹浆本色/] },
  'Buz/UnionOrders': '累计佣金',
  'Buz/ActivityManage': '手冲咖啡三人拼团',
  'Buz/MemberRenewal': '暂未开通会员',
  'Buz/PromotionService': '预计效果',
  'Buz/PromotionOrders': '实际曝光',
  'Buz/PromotionOrderDetail': { words: '创建时间：', from: ['Buz/PromotionOrders', /^PROM/] },
  'Buz/TerminalMall': '打印耗材',
  'Buz/TerminalProductDetail': { words: '商品描述', from: ['Buz/TerminalMall', /^云音响 4G/] },
  'Buz/TerminalCart': { words: '合计：', with: fillCart },
  'Buz/TerminalCheckout': { words: '使用店铺地址', from: ['Buz/TerminalCart', /^结算/] },
  'Buz/TerminalOrders': '账户余额',
  'Buz/TerminalOrderDetail': { words: '黔速快递', from: ['Buz/TerminalOrders', /ORD/] },
  'Buz/BuzAddress': '暂无收货地址',
  'Buz/BuzAddAddress': '收货人信息',

  // Agents and factories
  'Buz/AgentWallet': { words: '可提现金额', as: AGENT },
  'Buz/AgentWalletDetails': { words: '退款扣回分红', as: AGENT },
  'Buz/AgentTransactionDetail': { words: '关联信息', as: AGENT, from: ['Buz/AgentWalletDetails', '线下订单分红'] },
  'Buz/AgentShopDetail': { words: '代理返利', as: AGENT, from: ['Buz/BuzMainTabs/AgentShop', '老黔贵酸汤鱼馆'] },
  'Buz/FactoryWallet': 'Selvane订单',
  'Buz/FactoryWalletDetails': '联盟订单佣金',
  'Buz/FactoryOrderDetail': { words: '订单总金额', from: ['Buz/FactoryWallet', /待结算/] },
  'Buz/FactoryTransactionDetail': { words: '收入金额', from: ['Buz/FactoryWalletDetails', /¥/] },
  'Buz/FactoryGoodsDetail': '商品信息不存在',

  // Applications and contracts
  'Buz/AgentApply': { words: '申请成为代理商', as: TALENT },
  'Buz/MerchantApply': { words: '申请成为商家', as: TALENT },
  'Buz/FactoryApply': '工厂信息',
  'Buz/ApplicationRecord': { words: '授权书未盖章，请重新上传', as: TALENT },
  'Buz/MyContract': '待签署',
};

export const pages = Object.keys(ways) as PageName[];

export function wayTo(page: PageName): Way & { as: string } {
  const way = ways[page];
  const as = page.startsWith('Buz') ? MERCHANT : CONSUMER;
  return typeof way === 'string' ? { as, words: way } : { as, ...way };
}
