/*
 * Checks how the wording of a refusal is interpreted, with real sentences next to their expected
 * meaning. Many rows differ in a few characters but have opposite results, so run them all after
 * any change to the patterns.
 */
import { isRefusal, meansEmptyList, meansNotFound } from './ApiResult';

test.each([
  ['未找到记录', true],
  ['您还不是商家', true],
  ['查询失败', true],
  ['获取资质要求失败', true],
  ['身份信息错误', true],
  ['用户不存在', true],
  ['not found', true],
  ['未绑定云音响，请绑定后重试', true],
  ['您尚未签约，请签约后重试', true],
  ['请先绑定银行卡后重试', true],
  ['请完善商户资料后重试', true],
  ['请检查网络设置后重试', false],
  ['您尚未维护结算账户', true],
  ['系统维护中', false],
  ['商户暂不可用', true],
  ['该商户暂时不可用', true],
  ['该店铺（慢时光）暂不可用', true],
  ['收款码不可用', true],
  ['该门店已打烊，暂不可用', true],
  ['商户（慢时光）后台已升级，暂不可用', false],
  ['扫码暂不可用', false],
  ['该功能暂不可用', false],
  ['时间范围不能超过3个月', false],
  ['仅支持查询近一年的订单', false],
  ['查询时间不能超过31天', false],
  ['系统繁忙，请稍后再试', false],
  ['操作过于频繁', false],
  ['服务器开小差了', false],
  ['系统开了个小差', false],
  ['未知错误', false],
  ['系统异常', false],
  ['服务器内部错误', false],
  ['网络连接超时', false],
  ['系统升级中', false],
  ['系统出错', false],
  ['服务器正忙', false],
  ['服务不可用', false],
  ['当前访问人数过多', false],
  ['数据库连接失败', false],
  ['Internal Server Error', false],
  ['connect ETIMEDOUT 10.0.3.7:3306', false],
  ['timeout of 5000ms exceeded', false],
])("recognises whether a server's message means that the requested data doesn't exist: %s → %s", (message, isNone) => {
  // Makes sure that a false result below comes from the wording, and not from a response that
  // isn't a refusal at all.
  expect(isRefusal({ success: false, message })).toBe(true);
  expect(meansNotFound({ success: false, message })).toBe(isNone);
});

// 获取提现记录失败 passes `meansNotFound`, and only the extra check for 失败 makes it false here.
test.each([
  ['未找到记录', true],
  ['您还没有订单', true],
  ['获取提现记录失败', false],
  ['系统繁忙，请稍后再试', false],
])("recognises whether a server's message means that the user's list is empty: %s → %s", (message, isNone) => {
  expect(meansEmptyList({ success: false, message })).toBe(isNone);
});
