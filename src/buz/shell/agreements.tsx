/*
 * Wraps the shared AgreementPage for two business-side documents, which differ only in id and
 * title.
 */
import { AgreementPage } from '../../domains/account/Agreement';

export const BuzServiceAgreement = () => (
  <AgreementPage id="service_terms" title="商家服务协议" platform="buz" fallbackRoute="BuzLogin" />
);

export const BuzPrivacyPolicy = () => (
  <AgreementPage id="privacy_policy" title="隐私策略" platform="buz" fallbackRoute="BuzLogin" />
);
