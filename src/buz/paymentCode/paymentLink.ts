import type { MerchantAccount } from '../../api/account/merchant';
import { readFlag, readText, trimmed } from '../../api/core/fields';

/**
 * Where the payment link comes from: the shop's printed code plate, or a request with the merchant's id. Otherwise, the
 * reason why there is none.
 */
type LinkSource = { link: string } | { askFor: string } | { reason: string };

export function readPaymentLink(account: MerchantAccount): LinkSource {
  if (!(trimmed(account.lianlian_sub_mchid) || trimmed(account.lianlianSubMchid)))
    return { reason: '连连收款进件未成功或通道未开通，此处不会展示二维码。请完成进件开通后再使用收款码。' };

  const bound = account.offline_static_pay_plate_bound ?? undefined;
  if (bound !== undefined && !readFlag(bound))
    return {
      reason:
        '实体静态收款码尚未与当前店铺绑定，此处不会展示收款码。请等待商家入驻审核通过后将自动分配码牌；如需更换实体码请在管理后台换绑。',
    };

  const merchantId = readText(account.merchant_id);
  if (!merchantId || Number(merchantId) === 0) return { reason: '商家账户异常，无法生成收款码' };
  if (bound === undefined) return { askFor: merchantId };
  const link = readText(account.offline_static_pay_plate_pay_url) || readText(account.offline_static_pay_platePayUrl);
  return link
    ? { link }
    : { reason: '码牌已绑定但未返回收款链接，请检查码牌 share 与 PAY_QR_BASE_URL 配置，或联系管理员。' };
}

/** Adds the amount to the payment link. Without an amount, the customer enters it. */
export function addAmountToLink(link: string, amount = ''): string {
  const text = amount.trim();
  return text ? `${link}${link.includes('?') ? '&' : '?'}amount=${encodeURIComponent(text)}` : link;
}
