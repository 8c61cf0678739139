import { openAlipay } from '../../platform/otherApps/alipay';

/** Opens Alipay's scanner on the code that follows. */
const SCAN_LINK = 'alipays://platformapi/startapp?saId=10000007&qrcode=';

const isAlipayLink = (text: string) => /^alipays?:\/\//i.test(text);

/** The link that opens Alipay on a payment, from what the payment provider gave for it. */
export function buildAlipayDeepLinkFromNativeQrPayload(payload: string): string {
  const text = payload.trim();
  return !text || isAlipayLink(text) ? text : SCAN_LINK + encodeURIComponent(text);
}

/** Ends when Alipay has been asked to open; how the payment went is only known to the platform. */
export async function openAlipayFromLianlianNativePayload(payload: string): Promise<void> {
  const link = buildAlipayDeepLinkFromNativeQrPayload(payload);
  if (!link) throw new Error('支付宝 payload 为空');
  await openAlipay(link);
}

/** The same, for nothing but a web or Alipay link. */
export async function launchAlipayNativePay(payload?: string | null): Promise<void> {
  const text = String(payload ?? '').trim();
  if (!text) throw new Error('支付宝 NATIVE payload 为空');
  if (!isAlipayLink(text) && !/^https?:\/\//i.test(text)) {
    throw new Error('APP 支付宝仅支持连连 ALIPAY_NATIVE（HTTPS 链接或 alipays://）');
  }
  await openAlipayFromLianlianNativePayload(text);
}

type Fields = Record<string, unknown>;

/** The payment link lies at one of several places in the provider's answer, at times inside a JSON text. */
export function extractAlipayPayload(answer: unknown): string | undefined {
  const outer = fieldsOf(answer);
  const inner = fieldsOf(outer.data);
  const payload = textIn(outer.payload ?? inner.payload ?? outer.payLoad ?? inner.payLoad);
  return payload ? linkWithin(payload) : textIn(outer.token ?? inner.token);
}

function linkWithin(payload: string): string {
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

const textIn = (value: unknown) => (typeof value === 'string' && value.trim() ? value.trim() : undefined);
