/*
 * Fills the shared about page with the texts, version and agreements of the business side. `STORY`
 * can stand below because it is read only on rendering.
 */
import { AboutPage } from '../../domains/account/About';

export const BuzAbout = () => (
  <AboutPage
    title="关于商家Brennix"
    name="商家Brennix"
    version="1.0.0"
    motto="专业的商家服务平台"
    story={STORY}
    platform="buz"
    agreements={['BuzServiceAgreement', 'BuzPrivacyPolicy']}
    year={2025}
    closingLine="让商家服务更简单"
  />
);

const STORY = [
  '商家Brennix致力于为商家提供便捷、优质的经营与推广服务。我们整合本地优质资源，为商家提供店铺管理、订单、营销、数据等一站式解决方案。',
  '通过技术创新和服务优化，我们不断提升商家体验，让经营更简单、更高效。',
];
