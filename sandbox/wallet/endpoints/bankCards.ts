/*
 * Lets a signed-in consumer list, bind, delete and pick a default bank card, and look up issuers,
 * banks, regions and branches while filling in the form. The card endpoints share one `BankCards`
 * store, and changes to a card start by finding it through the user and the id in the path. The
 * lookups read static bank data and leave the store alone. Requests that can't be met are answered
 * with `refuse` and a message, before anything in the store changes.
 */
import { setTimeout as wait } from 'node:timers/promises';

import type { BankCardDraft } from '../../../src/api/account/bankCards';
import { requireSignIn, type LocalServer } from '../../core/LocalServer';
import { ok, okWithMessage, paginate, refuse } from '../../core/replies';
import { BankCards } from '../BankCards';
import { bankRegions, banks, findIssuer, getBranches, ISSUERS_BY_PREFIX, SLOW_CARD_PREFIX } from '../banks';

/** The server refuses card numbers with this ending, so that testers can see the error. */
const UNKNOWN_CARD_ENDING = '0000';

/** Adds the endpoints for the bank cards of consumers, and for the banks and branches to choose from. */
export function addBankCardEndpoints(server: LocalServer): void {
  const cards = server.getState(BankCards);

  server.addEndpoint<'getBankCardList'>(
    'GET /user/bankcard/list',
    requireSignIn(({ user }) => ok({ list: cards.findByUser(user), total: cards.findByUser(user).length })),
  );

  server.addEndpoint<'addBankCard'>(
    'POST /user/bankcard/add',
    requireSignIn(({ user, body }) => {
      const { realName, idCard, bankcard, bankName } = body as BankCardDraft;
      // `user.realName` is the whole verification record, and its own `realName` field holds the
      // name. The status is tested first because name and ID number are compared with this record
      // next, which makes sense only once it has succeeded.
      const existing = user.realName;
      if (existing?.status !== 'success') return refuse('请先完成实名认证');
      if (realName !== existing.realName || idCard !== existing.idCard) return refuse('持卡人与实名信息不一致');
      // The pattern accepts 16 to 19 digits and nothing else, so a number typed with spaces is
      // refused too.
      if (!/^\d{16,19}$/.test(bankcard) || bankcard.endsWith(UNKNOWN_CARD_ENDING))
        return refuse('银行卡号与持卡人不一致，请核对后重试');
      if (cards.isBound(bankcard)) return refuse('该银行卡已被绑定');
      // With `||`, an empty bank name counts as missing. The first six digits then choose the
      // issuer, and a prefix that isn't in the table ends up as the generic last name.
      return okWithMessage(
        '银行卡添加成功',
        cards.add(user, bankName || ISSUERS_BY_PREFIX[bankcard.slice(0, 6)] || '其他银行', bankcard),
      );
    }),
  );

  server.addEndpoint<'deleteBankCard'>(
    'DELETE /user/bankcard/:id',
    requireSignIn(({ user, params }) => {
      const card = cards.find(user, params.id);
      if (!card) return refuse('银行卡不存在');
      cards.remove(user, card);
      return okWithMessage('银行卡已删除');
    }),
  );

  server.addEndpoint<'setDefaultBankCard'>(
    'PUT /user/bankcard/:id/default',
    requireSignIn(({ user, params }) => {
      const card = cards.find(user, params.id);
      if (!card) return refuse('银行卡不存在');
      cards.makeDefault(user, card);
      return okWithMessage('已设为默认银行卡');
    }),
  );

  server.addEndpoint<'getBankCardBin'>(
    'GET /user/bankcard/bin',
    requireSignIn(async ({ query: { cardNo = '' } }) => {
      // This has to come before the normal lookup: numbers with this prefix get their answer after
      // three seconds, and without a `bankCode`. That lets a slow reply arrive after the user has
      // typed on.
      if (cardNo.startsWith(SLOW_CARD_PREFIX)) {
        await wait(3000);
        return ok({ bankName: '乌江银行' });
      }
      const issuer = findIssuer(cardNo);
      return issuer ? ok({ bankName: issuer.bank_name, bankCode: issuer.bank_code }) : refuse('未识别到发卡银行');
    }),
  );

  server.addEndpoint<'searchLianlianBanks'>(
    'GET /user/bankcard/lianlian-banks',
    requireSignIn(({ query }) => {
      // Without a keyword this is the empty string, which every bank contains, so the whole list
      // is paged.
      const keyword = query.keyword?.trim() ?? '';
      return ok(
        paginate(
          banks.filter(({ bank_name, bank_code }) => `${bank_name} ${bank_code}`.includes(keyword)),
          query,
        ),
      );
    }),
  );

  server.addEndpoint<'getBankCardRegionOptions'>(
    'GET /user/bankcard/region-options',
    requireSignIn(() => ok({ provinces: bankRegions })),
  );

  // `bank`, `city` and `keyword` are taken out here, and what is left of the query goes to
  // `paginate`.
  server.addEndpoint<'queryBankCardCnaps'>(
    'GET /user/bankcard/cnaps',
    requireSignIn(({ query: { bank = '', city = '', keyword = '', ...query } }) =>
      ok(
        paginate(
          getBranches(bank, city).filter(({ cnaps_name }) => cnaps_name.includes(keyword.trim())),
          query,
        ),
      ),
    ),
  );
}
