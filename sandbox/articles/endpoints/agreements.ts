import type { Agreement } from '../../../src/api/help/helpCentre';
import type { LocalServer } from '../../core/LocalServer';
import { notFound, ok } from '../../core/replies';
import { MERCHANT_AGREEMENT, SERVICE_TERMS } from '../merchantAgreement';
import { PRIVACY_POLICY } from '../privacyPolicy';
import { USER_AGREEMENT } from '../userAgreement';

const LIFE: Record<string, Agreement> = { user_agreement: USER_AGREEMENT, privacy_policy: PRIVACY_POLICY };
/** Merchants have their own user agreement and service terms. The other texts are the same as for consumers. */
const BUZ: Record<string, Agreement> = { ...LIFE, user_agreement: MERCHANT_AGREEMENT, service_terms: SERVICE_TERMS };

export function addAgreementEndpoints(server: LocalServer): void {
  server.addEndpoint<'getUserAgreement'>('GET /help/agreements/:key', ({ params, query }) => {
    const agreement = (query.platform === 'buz' ? BUZ : LIFE)[params.key!];
    return agreement ? ok(agreement) : notFound('协议不存在');
  });
}
