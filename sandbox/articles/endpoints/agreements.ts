import type { Agreement } from '../../../src/api/help/helpCentre';
import type { Platform } from '../../core/Platform';
import { notFound, ok } from '../../core/replies';
import { MERCHANT_AGREEMENT, SERVICE_TERMS } from '../merchantAgreement';
import { PRIVACY_POLICY } from '../privacyPolicy';
import { USER_AGREEMENT } from '../userAgreement';

const LIFE: Record<string, Agreement> = { user_agreement: USER_AGREEMENT, privacy_policy: PRIVACY_POLICY };
/** The business side has texts of its own where they differ. */
const BUZ: Record<string, Agreement> = { ...LIFE, user_agreement: MERCHANT_AGREEMENT, service_terms: SERVICE_TERMS };

/** What people agree to, as the app shows it. */
export function agreements(platform: Platform): void {
  platform.on<'getUserAgreement'>('GET /help/agreements/:key', ({ params, query }) => {
    const agreement = (query.platform === 'buz' ? BUZ : LIFE)[params.key!];
    return agreement ? ok(agreement) : notFound('协议不存在');
  });
}
