/*
 * Shows a merchant the card that receives the shop's income, reveals its full number, and replaces
 * it after an SMS code. The card lives in `SettlementCards`, together with the payment provider's
 * answer that the next changes will report. A change takes two requests: one sends the code to the
 * phone in the user's profile, the other brings the code back with the new card data. Events
 * switch the provider's answer.
 */
import type { SettlementAccountChange } from '../../../src/api/account/settlementAccount';
import { maskPhone } from '../../../src/services/formats/maskPhone';
import { requireSignIn, type LocalServer } from '../../core/LocalServer';
import { ok, okWithMessage, refuse } from '../../core/replies';
import { bankCardPhotoUrl } from '../../pictures/urls';
import { findShopByOwner } from '../../shops/shopList';
import { VerificationCodes } from '../../signIn/VerificationCodes';
import { findIssuer } from '../banks';
import { PROVIDER_ANSWERS, SettlementCards } from '../SettlementCards';

const PATH = '/user/buz/settlement-account';

/** Adds the endpoints for the bank card to which a shop's income goes. Changing it requires an SMS code. */
export function addSettlementCardEndpoints(server: LocalServer): void {
  const cards = server.getState(SettlementCards);
  const smsCodes = server.getState(VerificationCodes);

  server.addEndpoint<'getBuzSettlementAccount'>(
    `GET ${PATH}`,
    requireSignIn(({ user, headers }) => {
      // This is `false` for users who aren't merchants and empty for merchants without a shop.
      // Both get the placeholder reply below, so the card is read only once a shop is known.
      const shop = user.isMerchant && findShopByOwner(user.profile.uuid);
      if (!shop) return ok({ settlement_method: 'legal_person', card_display: '—', has_application: false });
      const { method, number, bankName, branch } = cards.get(user);
      // The method decides label, account name and account type together, and these must agree.
      // Both possible names are sent as well, whichever is in use. The display keeps the first and
      // last four digits: 6228490012345676021 becomes "6228 **** **** 6021".
      const isCorporate = method === 'corporate';
      const legalPerson = user.realName?.realName;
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
        phone_masked: maskPhone(user.profile.phone),
        // For some documents, the server only has the provider's number instead of a URL.
        corporate_open_permit_url: '202605170086',
        settlement_bank_card_front_url: `http://${headers.host}${bankCardPhotoUrl('front')}`,
        settlement_bank_card_back_url: `http://${headers.host}${bankCardPhotoUrl('back')}`,
      });
    }),
  );

  server.addEndpoint<'revealBuzSettlementAccount'>(
    `POST ${PATH}/reveal`,
    requireSignIn(({ user, body }) =>
      body.paymentPassword === user.paymentPassword
        ? ok({ account_number: cards.get(user).number })
        : refuse('支付密码错误'),
    ),
  );

  server.addEndpoint<'sendBuzSettlementAccountSms'>(
    `POST ${PATH}/send-sms`,
    requireSignIn(({ user: { profile } }) => {
      // The purpose `settlement_card` must be the same here and where the code is checked, as must
      // the phone number.
      smsCodes.send(profile.phone, 'settlement_card');
      return okWithMessage('验证码已发送');
    }),
  );

  server.addEndpoint<'updateBuzSettlementAccount'>(
    `PUT ${PATH}`,
    requireSignIn(({ user, body }) => {
      const change = body as SettlementAccountChange;
      // Checked before the card is touched, so a wrong or expired code leaves the old card in
      // place.
      if (!smsCodes.consumeIfValid(user.profile.phone, 'settlement_card', change.sms_code))
        return refuse('验证码错误或已过期');
      // A bank name sent for a corporate account wins; otherwise the issuer is looked up by
      // number, with a generic name as the last resort. The branch likewise prefers the corporate
      // field.
      cards.change(user, {
        method: change.settlement_method,
        number: change.account_number,
        bankName: change.corporate_settlement_bank_name ?? findIssuer(change.account_number)?.bank_name ?? '其他银行',
        branch: change.corporate_cnaps_name ?? change.cnaps_name,
      });
      // The new card is already stored at this point, whatever the provider's answer says.
      return ok({ lianlian_sync: cards.providerAnswer });
    }),
  );

  // Makes one event per prepared answer. The chosen one stays in effect for later changes until
  // another event replaces it.
  for (const [label, response] of Object.entries(PROVIDER_ANSWERS))
    server.addEvent('钱包', `之后变更的结算卡，连连：${label}`, () => (cards.providerAnswer = response));
}
