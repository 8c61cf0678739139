// How to open each page of the app, and a text that only this page shows. A new route doesn't compile until it has a
// row here.
import type { LocalServer } from '../../sandbox/core/LocalServer';
import { TerminalMall } from '../../sandbox/mall/TerminalMall';
import { CounterOrders } from '../../sandbox/payment/CounterOrders';
import { findShopByOwner } from '../../sandbox/shops/shopList';
import type { BuzMainTabsParamList, BuzOnlyParamList } from '../../src/services/navigation/businessRoutes';
import type { MainTabsParamList, RootStackParamList } from '../../src/services/navigation/routes';
import { getPayLinkToken, testShops } from '../testShops';

const CONSUMER_PHONE = '13800000001';
const MERCHANT_PHONE = '13800000002';
const AGENT_PHONE = '13800000003';
/** A 达人 (a user who recommends shops), whose applications as a merchant and as an agent were rejected. */
const TALENT_PHONE = '13800000004';

/** The routes of a nested navigator, such as `MainTabs/Home`. */
type Nested<Path extends string, Routes> = { [Name in keyof Routes & string as `${Path}/${Name}`]: Routes[Name] };

type Pages = Omit<RootStackParamList, 'MainTabs'> &
  Nested<'MainTabs', MainTabsParamList> &
  Nested<'Buz', Omit<BuzOnlyParamList, 'BuzMainTabs'>> &
  // Users can't choose the role of a factory yet.
  Omit<Nested<'Buz/BuzMainTabs', BuzMainTabsParamList>, `${string}/Factory${string}`>;

export type PageName = keyof Pages;

interface PageSetup<Params = object | undefined> {
  text: string;
  /** Phone number of the signed-in user. By default, a merchant on the business side, and a consumer elsewhere. */
  userPhone?: string;
  params?: Params | ((server: LocalServer) => Params);
  /** The page that leads to this one, and the buttons to press there. */
  openedFrom?: [page: PageName, ...presses: (string | RegExp)[]];
}

/** scripts/bundles.mjs sets this number. */
const FILING_NUMBER = 'App备案号：黔ICP备2026000001号-1A';

const XU_PARAMS = { userId: 'person-xu', nickname: '许佳宁' };

const findPaidOrder = (server: LocalServer) =>
  server
    .getState(CounterOrders)
    .listAll()
    .find(({ customer, payouts }) => customer.profile.phone === CONSUMER_PHONE && payouts.length > 0)!;

function fillCart(server: LocalServer): undefined {
  const shop = String(findShopByOwner('person-chen')!.id);
  server.getState(TerminalMall).addToCart(shop, { goodsId: 8001, quantity: 1 });
}

const pageSetups: { [Name in PageName]: string | PageSetup<Pages[Name]> } = {
  'MainTabs/Home': '搜索店铺',
  'MainTabs/Video': '我的关注',
  'MainTabs/Talent': '好友扫码付款，佣金怎么算',
  'MainTabs/Message': '我带了水果，你带点水就行',
  'MainTabs/Profile': '马上赚钱',

  Login: '微信登录',
  ForgotPassword: '请输入手机号',

  Settings: '账户设置',
  EditProfile: '点击更换头像',
  AccountSecurity: '账号安全等级',
  RealNameAuth: '为什么要实名认证？',
  DeviceManagement: '设备管理说明',
  LoginHistory: '成功登录',
  Address: '欧阳沈知夏（妈妈）',
  AddAddress: '收货人信息',
  About: FILING_NUMBER,
  PrivacyPolicy: 'Lumora隐私政策',
  UserAgreement: 'Lumora用户协议',

  CitySelect: '我的地址',
  MapPicker: '附近地址',

  PlateListPage: { text: '全部商家类型', params: { plateKey: '1', plateName: '美食' } },
  ShopSearch: '全站搜索店铺（名称/地址）',
  ShopSimpleDetail: { text: '查看店铺资质', openedFrom: ['MainTabs/Home', /^花溪牛肉粉/] },
  ShopDetail: { text: '招牌酸汤', params: { shopId: '275002' } },
  ProductDetail: { text: '库存充足', openedFrom: ['ShopDetail', '贵州辣子鸡'] },
  TakeoutPage: '超低价精选',
  CategoryList: '特色服务',
  ActivityDetail: '拼团进度',
  DynamicDetail: '许明辉',
  Favorite: '当季混合花束',
  History: '暂无浏览记录',
  InAppWeb: { text: '加载中...', params: { url: 'http://platform.test/agreement' } },
  MarketingPromo: { text: '冬日嗦粉季', params: { slug: 'winter-noodles' } },

  ScanCode: '手电筒',
  PayWithCoupon: {
    text: '向该商家使用消费券付款',
    params: { share: getPayLinkToken(testShops.takesCoupons), amount: 38.5 },
  },
  OfflineCashierPayResult: {
    text: '感谢您的付款',
    params: (server) => ({
      orderNo: findPaidOrder(server).orderNo,
      merchantName: '慢时光咖啡',
      payMode: 'coupon',
      amount: 38.5,
    }),
  },
  PaymentCode: '请向商家出示二维码',

  Wallet: '有效分红权总额',
  Coupon: '历史消费券结转',
  CouponRecordDetail: { text: '消费商家', openedFrom: ['Coupon', '分红到账'] },
  DividendRight: { text: '冻结原因：', openedFrom: ['ConsumptionTrajectory', '查看本期我的分红订单'] },
  ConsumptionTrajectory: '本期订单',
  DividendOrders: '暂无本期分红订单',
  OrderDividendSchedule: {
    text: '分红池期数',
    params: (server) => ({ orderId: findPaidOrder(server).id, fromRole: 'consumer' }),
  },
  Orders: '线上订单',
  OfflineOrderDetail: { text: '城市/地区', params: (server) => ({ orderId: findPaidOrder(server).id }) },
  OrderRate: {
    text: '草莓蛋糕',
    params: { orderData: { orderId: '1', shopName: '慢时光咖啡', products: [{ id: '1', name: '草莓蛋糕' }] } },
  },
  BankCard: '农业银行',
  AddBankCard: '持卡人姓名',
  WithdrawCoupon: '农业银行',
  UnifiedWithdraw: { text: '农业银行', params: { role: 'consumer' } },
  UnifiedWithdrawRecords: { text: '银行卡户名与实名信息不一致', params: { role: 'consumer' } },

  SingleChat: { text: '那就改成看电影吧', params: XU_PARAMS },
  GroupChat: {
    text: '我！早上八点北门集合',
    params: { groupId: 'hiking', groupName: '周末爬山小分队', memberCount: 4 },
  },
  ChatSettings: { text: '清空聊天记录', params: XU_PARAMS },
  ChatSearch: { text: '输入关键词搜索与对方的聊天记录', params: XU_PARAMS },
  MyQRCode: '扫一扫上面的二维码，添加我为好友',

  Contacts: '顾南星',
  AddFriend: '输入手机号搜索好友',
  FriendDetail: { text: '备注名', params: { userId: 'person-gu' } },
  SystemNotification: { text: '感谢光临，分红权益已经生效。', params: { userID: 'vaxo_orders' } },
  SystemNotificationSettings: '清空所有记录',
  DarenNotification: '达人招募',

  DrGroupBuyDetail: { text: '好友通过分享卡片即可参团。', params: { orderId: 20_418 } },
  DrCutOneDetail: { text: '助力记录', openedFrom: ['DrMyActivities', '砍一刀', /^一束花艺/] },
  DrTalentProductDetail: { text: '发起拼团', openedFrom: ['MainTabs/Talent', '拼团', /^一束花艺/] },
  DrMyActivities: '砍一刀',

  Promote: { text: '好友首次到店消费奖励', userPhone: TALENT_PHONE },
  PromoteRecordDetail: { text: '业务编号', userPhone: TALENT_PHONE, openedFrom: ['Promote', /慢时光咖啡/] },
  ReferralUsers: { text: '总人数', userPhone: TALENT_PHONE },
  TalentRules: '达人拼团规则（用户版）',
  TalentRulesDetail: {
    text: '好友在线下门店付款成功后，佣金自动转入消费券余额，可用于消费及提现。',
    openedFrom: ['TalentRules', '达人佣金多久到账？'],
  },
  MedalWall: { text: '已点亮', userPhone: TALENT_PHONE },
  DarenAssessment: { text: '我的签约', userPhone: TALENT_PHONE, params: { initialTab: 'sign' } },

  VideoDetail: '我的关注',
  VideoAuthorProfile: { text: '最新发布', params: { authorUuid: 'person-azhe' } },
  VideoAuthorRelations: { text: '我关注', params: { authorUuid: 'person-azhe', tab: 'fans' } },
  PostVideo: '点击选择视频',
  MyVideos: '从黔灵山下来，先嗦一碗粉',

  MemberCenter: '每升一级，都算数',
  MemberLevelUpgradeActivity: { text: '活动期内每升一级，都算数', params: { activityUuid: 'race-1' } },
  DiamondLedger: '连续签到 7 天奖励',
  DiamondExchange: { text: '库存不限', params: { productUuid: 'good-2' } },
  MemberOrderRecords: '领取链接',
  MemberOrderDetail: { text: '当季混合花束', params: { orderUuid: '4c1f08e2-71aa-4f0b-9c36-02d58be7a915' } },
  Lottery: '参与抽奖，赢取好礼',

  Service: '消费券为什么没有到账？',
  Help: '达人推广',
  HelpDetail: {
    text: '请到“账户安全”重新设置支付密码，凭手机验证码即可。',
    openedFrom: ['Help', /^忘记支付密码/],
  },

  Merchant: '商家入驻申请',
  Buz: '请选择入口',
  'Buz/BuzMainTabs/Home': '线下今日盈利',
  'Buz/BuzMainTabs/ShopManage': '餐饮美食',
  'Buz/BuzMainTabs/Message': '分红权有新的入账',
  'Buz/BuzMainTabs/Profile': '商家账户',
  'Buz/BuzMainTabs/AgentHome': { text: '地区信息', userPhone: AGENT_PHONE, openedFrom: ['Buz', /^代理商/] },
  'Buz/BuzMainTabs/AgentShop': {
    text: '花果园丝娃娃',
    userPhone: AGENT_PHONE,
    openedFrom: ['Buz/BuzMainTabs/AgentHome', '店铺'],
  },
  'Buz/BuzMainTabs/AgentStatistics': {
    text: '今日新增商家',
    userPhone: AGENT_PHONE,
    openedFrom: ['Buz/BuzMainTabs/AgentHome', '统计面板'],
  },
  'Buz/BuzMainTabs/AgentProfile': {
    text: '申请记录资料',
    userPhone: AGENT_PHONE,
    openedFrom: ['Buz/BuzMainTabs/AgentHome', '我的'],
  },

  'Buz/BuzLogin': '我要成为代理商',
  'Buz/BuzAbout': FILING_NUMBER,
  'Buz/ChangePassword': '获取验证码',
  'Buz/BuzAccountSecurity': '账号安全等级',
  'Buz/LanguageSettings': '简体中文',
  'Buz/BuzServiceAgreement': 'Lumora商家服务条款',
  'Buz/BuzPrivacyPolicy': 'Lumora隐私政策',
  'Buz/BuzForgotPassword': '请输入手机号',
  'Buz/HelpCenter': '顾客付的钱什么时候到账？',
  'Buz/CustomerService': '如何提现？',
  'Buz/Feedback': '反馈类型',

  'Buz/BuzWallet': '我的分红权',
  'Buz/BuzDividendRight': '分红中',
  'Buz/WalletDetails': '应退手续费冲回',
  'Buz/BuzWalletTransactionDetail': { text: '业务类型', openedFrom: ['Buz/WalletDetails', /^(消费收款|应退手续费)$/] },
  'Buz/AggregatePayOrders': '消费券合计',
  'Buz/AggregatePayOrderDetail': { text: '整单金额', openedFrom: ['Buz/AggregatePayOrders', /^LM20/] },
  'Buz/BuzWithdrawAccount': '提现账户要求',
  'Buz/BuzSettlementAccount': '法人私卡结算',
  'Buz/BuzAddWithdrawAccount': '持卡人/户名',
  'Buz/BuzAddAgentWithdrawAccount': { text: '持卡人/户名（法人代表）', userPhone: AGENT_PHONE },
  'Buz/BuzAgentWithdrawAccount': { text: '贵阳云栖商务服务有限公司', userPhone: AGENT_PHONE },
  'Buz/BuzUnifiedWithdraw': { text: '店铺消费券', params: { role: 'merchant', stack: 'buz' } },
  'Buz/BuzUnifiedWithdrawRecords': { text: '银行卡状态异常', params: { role: 'merchant', stack: 'buz' } },
  'Buz/DepositPay': '应缴保证金（元）',

  'Buz/ShopSettings': '店铺形象',
  'Buz/MyShopList': '酸汤鱼馆（总店）',
  'Buz/BindNewShop': '请输入店铺的手机号码进行绑定',
  'Buz/ShopGoods': '上架中',
  'Buz/ShopGoodsDetail': { text: '让利与分红', openedFrom: ['Buz/ShopGoods', '折耳根炒腊肉'] },
  'Buz/ShopGoodsEdit': { text: '选择自定义菜单（选填）', openedFrom: ['Buz/ShopGoods', '编辑'] },
  'Buz/MaterialLibrary': '我的素材',
  'Buz/ReviewManage': '凯里红酸汤鱼（两人份）',
  'Buz/VideoManage': '这碗粉比我的脸还大',
  'Buz/ReplenishDetail': '暂无补货提醒',
  'Buz/TodoDetail': '暂无待办事项',
  'Buz/NotificationDetail': '暂无通知',

  'Buz/ScanReceive': '收款金额',
  'Buz/QRReceive': '收款金额（选填）',
  'Buz/ShopOrders': '红酸汤双人锅',
  'Buz/ShopOrderDetail': { text: '等待您接单', params: { id: '2' } },
  'Buz/OrderDetail': { text: '等待您接单', params: { id: '2' } },
  'Buz/OrderReceiving': '酸汤肥牛单人锅',
  'Buz/RiderTrack': { text: '配送中', openedFrom: ['Buz/ShopOrders', '查看骑手'] },
  'Buz/LogisticsDetail': { text: '山城快运', openedFrom: ['Buz/UnionOrders', /物流/] },
  'Buz/ShopOfflineOrders': '统计期间',
  'Buz/ShopOfflineOrderDetail': { text: '费用信息', openedFrom: ['Buz/ShopOfflineOrders', /^LM20/] },
  'Buz/ShopPaymentCode': '推荐使用云音响播放收款信息',
  'Buz/ShopOfflineProfitSetting': { text: '提交申请', params: { profitRatio: 15, changeCountThisYear: 1 } },

  'Buz/ShopWindow': '推荐商品',
  'Buz/UnionMall': '联盟好货，一件代发',
  'Buz/UnionSelect': '选品中心',
  'Buz/UnionProductDetail': { text: '来自工厂', openedFrom: ['Buz/UnionSelect', /^竹浆本色/] },
  'Buz/UnionOrders': '累计佣金',
  'Buz/ActivityManage': '手冲咖啡三人拼团',
  'Buz/MemberRenewal': '暂未开通会员',
  'Buz/PromotionService': '预计效果',
  'Buz/PromotionOrders': '实际曝光',
  'Buz/PromotionOrderDetail': { text: '创建时间：', openedFrom: ['Buz/PromotionOrders', /^PROM/] },
  'Buz/TerminalMall': '打印耗材',
  'Buz/TerminalProductDetail': { text: '商品描述', openedFrom: ['Buz/TerminalMall', /^云音响 4G/] },
  'Buz/TerminalCart': { text: '合计：', params: fillCart },
  'Buz/TerminalCheckout': { text: '使用店铺地址', openedFrom: ['Buz/TerminalCart', /^结算/] },
  'Buz/TerminalOrders': '账户余额',
  'Buz/TerminalOrderDetail': { text: '黔速快递', openedFrom: ['Buz/TerminalOrders', /ORD/] },
  'Buz/BuzAddress': '暂无收货地址',
  'Buz/BuzAddAddress': '收货人信息',

  'Buz/AgentWallet': { text: '可提现金额', userPhone: AGENT_PHONE },
  'Buz/AgentWalletDetails': { text: '退款扣回分红', userPhone: AGENT_PHONE },
  'Buz/AgentTransactionDetail': {
    text: '关联信息',
    userPhone: AGENT_PHONE,
    openedFrom: ['Buz/AgentWalletDetails', '线下订单分红'],
  },
  'Buz/AgentShopDetail': {
    text: '代理返利',
    userPhone: AGENT_PHONE,
    openedFrom: ['Buz/BuzMainTabs/AgentShop', '老黔贵酸汤鱼馆'],
  },
  'Buz/FactoryWallet': 'Selvane订单',
  'Buz/FactoryWalletDetails': '联盟订单佣金',
  'Buz/FactoryOrderDetail': { text: '订单总金额', openedFrom: ['Buz/FactoryWallet', /待结算/] },
  'Buz/FactoryTransactionDetail': { text: '收入金额', openedFrom: ['Buz/FactoryWalletDetails', /¥/] },
  'Buz/FactoryGoodsDetail': '商品信息不存在',

  'Buz/AgentApply': { text: '申请成为代理商', userPhone: TALENT_PHONE },
  'Buz/MerchantApply': { text: '申请成为商家', userPhone: TALENT_PHONE },
  'Buz/FactoryApply': '工厂信息',
  'Buz/ApplicationRecord': { text: '授权书未盖章，请重新上传', userPhone: TALENT_PHONE },
  'Buz/MyContract': '待签署',
};

export const pages = Object.keys(pageSetups) as PageName[];

export function getPageSetup(page: PageName): PageSetup & { userPhone: string } {
  const setup = pageSetups[page];
  const userPhone = page.startsWith('Buz') ? MERCHANT_PHONE : CONSUMER_PHONE;
  return typeof setup === 'string' ? { userPhone, text: setup } : { userPhone, ...setup };
}
