import type { SettlementAccountChange } from '../../../src/api/account/settlementAccount';
import { maskPhone } from '../../../src/services/formats/maskPhone';
import { signedIn, type Platform } from '../../core/Platform';
import { done, ok, refuse } from '../../core/replies';
import { bankCardPhotoOf } from '../../pictures/urls';
import { shopOwnedBy } from '../../shops/shopList';
import { SmsCodes } from '../../signIn/SmsCodes';
import { issuerOf } from '../banks';
import { PROVIDERS_ANSWERS, SettlementCards } from '../SettlementCards';

const PATH = '/user/buz/settlement-account';

/** The card to which a shop's takings go, and the way to change it. */
export function settlementCards(platform: Platform): void {
  const cards = platform.of(SettlementCards);
  const smsCodes = platform.of(SmsCodes);

  platform.on<'getBuzSettlementAccount'>(
    `GET ${PATH}`,
    signedIn(({ person, headers }) => {
      const shop = person.isMerchant && shopOwnedBy(person.profile.uuid);
      if (!shop) return ok({ settlement_method: 'legal_person', card_display: '—', has_application: false });
      const { method, number, bankName, branch } = cards.of(person);
      const isCorporate = method === 'corporate';
      const legalPerson = person.realName?.realName;
      const company = `贵阳${shop.row.name}餐饮有限公司`;
      return ok({
        settlement_method: method,
        settlement_method_label: isCorporate ? '对公账户结算' : '法人私卡结算',
        settlement_account_name: isCorporate ? company : legalPerson,
        settlement_account_name_canonical_corporate: company,
        settlement_account_name_canonical_legal_person: legalPerson,
        lianlian_settle_account_type: isCorporate ? 'BANK_ACCOUNT_CORPORATE' : 'BANK_ACCOUNT_PERSONAL',
        card_display: `${number.slice(0, 4)} **** **** ${number.slice(-4)}`,
        bank_head: bankName,
        branch_line: branch,
        has_application: true,
        phone_masked: maskPhone(person.profile.phone),
        // Of some papers only the provider's number is kept.
        corporate_open_permit_url: '202605170086',
        settlement_bank_card_front_url: `http://${headers.host}${bankCardPhotoOf('front')}`,
        settlement_bank_card_back_url: `http://${headers.host}${bankCardPhotoOf('back')}`,
      });
    }),
  );

  platform.on<'revealBuzSettlementAccount'>(
    `POST ${PATH}/reveal`,
    signedIn(({ person, body }) =>
      body.paymentPassword === person.paymentPassword
        ? ok({ account_number: cards.of(person).number })
        : refuse('支付密码错误'),
    ),
  );

  platform.on<'sendBuzSettlementAccountSms'>(
    `POST ${PATH}/send-sms`,
    signedIn(({ person: { profile } }) => {
      smsCodes.send(profile.phone, 'settlement_card');
      return done('验证码已发送');
    }),
  );

  platform.on<'updateBuzSettlementAccount'>(
    `PUT ${PATH}`,
    signedIn(({ person, body }) => {
      const change = body as SettlementAccountChange;
      if (!smsCodes.use(person.profile.phone, 'settlement_card', change.sms_code)) return refuse('验证码错误或已过期');
      cards.change(person, {
        method: change.settlement_method,
        number: change.account_number,
        bankName: change.corporate_settlement_bank_name ?? issuerOf(change.account_number)?.bank_name ?? '其他银行',
        branch: change.corporate_cnaps_name ?? change.cnaps_name,
      });
      return ok({ lianlian_sync: cards.answer });
    }),
  );

  for (const [label, answer] of Object.entries(PROVIDERS_ANSWERS))
    platform.event('钱包', `之后变更的结算卡，连连：${label}`, () => (cards.answer = answer));
}
