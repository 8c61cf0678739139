import { openAlipay } from '../../platform/otherApps/alipay';

/** Opens Alipay as if it had scanned the payment code whose text is appended. */
const SCAN_LINK = 'alipays://platformapi/startapp?saId=10000007&qrcode=';

const isAlipayLink = (text: string) => /^alipays?:\/\//i.test(text);

/**
 * Returns the link that opens Alipay for a payment. `payload` is the payment provider's link, or the text of its
 * payment code.
 */
export function buildAlipayDeepLinkFromNativeQrPayload(payload: string): string {
  const text = payload.trim();
  return !text || isAlipayLink(text) ? text : SCAN_LINK + encodeURIComponent(text);
}

/** Resolves once Alipay has been asked to open. Only the server knows whether the user then paid. */
export async function openAlipayFromLianlianNativePayload(payload: string): Promise<void> {
  const link = buildAlipayDeepLinkFromNativeQrPayload(payload);
  if (!link) throw new Error('支付宝 payload 为空');
  await openAlipay(link);
}

/** Opens Alipay for a payment, but throws if the payload isn't a web link or an Alipay link. */
export async function launchAlipayNativePay(payload?: string | null): Promise<void> {
  const text = String(payload ?? '').trim();
  if (!text) throw new Error('支付宝 NATIVE payload 为空');
  if (!isAlipayLink(text) && !/^https?:\/\//i.test(text)) {
    throw new Error('APP 支付宝仅支持连连 ALIPAY_NATIVE（HTTPS 链接或 alipays://）');
  }
  await openAlipayFromLianlianNativePayload(text);
}

type Fields = Record<string, unknown>;

/**
 * Finds the payment link in the payment provider's response, where it may be in one of several fields, or inside a JSON
 * string.
 */
export function extractAlipayPayload(answer: unknown): string | undefined {
  const outer = fieldsOf(answer);
  const inner = fieldsOf(outer.data);
  const payload = trimmedText(outer.payload ?? inner.payload ?? outer.payLoad ?? inner.payLoad);
  return payload ? extractLink(payload) : trimmedText(outer.token ?? inner.token);
}

function extractLink(payload: string): string {
  if (!payload.startsWith('{')) return payload;
  try {
    const fields = fieldsOf(JSON.parse(payload));
    const names = ['orderStr', 'order_string', 'payInfo', 'pay_info', 'qrCode', 'qrcode'];
    return (
      names
        .map((name) => fields[name])
        .find((value) => typeof value === 'string' && value !== '')
        ?.toString()
        .trim() ?? payload
    );
  } catch {
    return payload;
  }
}

const fieldsOf = (value: unknown): Fields => (typeof value === 'object' && value !== null ? (value as Fields) : {});

const trimmedText = (value: unknown) => (typeof value === 'string' && value.trim() ? value.trim() : undefined);
