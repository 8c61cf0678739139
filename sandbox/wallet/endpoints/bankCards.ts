import { setTimeout as wait } from 'node:timers/promises';

import type { BankCardDraft } from '../../../src/api/account/bankCards';
import { signedIn, type Platform } from '../../core/Platform';
import { done, ok, page, refuse } from '../../core/replies';
import { BankCards } from '../BankCards';
import { banks, branchesOf, issuerOf, ISSUERS, regions, SLOW_ISSUER } from '../banks';

/** No bank has given out a card that ends so. */
const NOBODYS = '0000';

/** The bank cards of consumers, and the directory of banks behind the form. */
export function bankCards(platform: Platform): void {
  const cards = platform.of(BankCards);

  platform.on<'getBankCardList'>(
    'GET /user/bankcard/list',
    signedIn(({ person }) => ok({ list: cards.of(person), total: cards.of(person).length })),
  );

  platform.on<'addBankCard'>(
    'POST /user/bankcard/add',
    signedIn(({ person, body }) => {
      const { realName, idCard, bankcard, bankName } = body as BankCardDraft;
      const known = person.realName;
      if (known?.status !== 'success') return refuse('请先完成实名认证');
      if (realName !== known.realName || idCard !== known.idCard) return refuse('持卡人与实名信息不一致');
      if (!/^\d{16,19}$/.test(bankcard) || bankcard.endsWith(NOBODYS))
        return refuse('银行卡号与持卡人不一致，请核对后重试');
      if (cards.isBound(bankcard)) return refuse('该银行卡已被绑定');
      return done(
        '银行卡添加成功',
        cards.add(person, bankName || ISSUERS[bankcard.slice(0, 6)] || '其他银行', bankcard),
      );
    }),
  );

  platform.on<'deleteBankCard'>(
    'DELETE /user/bankcard/:id',
    signedIn(({ person, params }) => {
      const card = cards.find(person, params.id);
      if (!card) return refuse('银行卡不存在');
      cards.remove(person, card);
      return done('银行卡已删除');
    }),
  );

  platform.on<'setDefaultBankCard'>(
    'PUT /user/bankcard/:id/default',
    signedIn(({ person, params }) => {
      const card = cards.find(person, params.id);
      if (!card) return refuse('银行卡不存在');
      cards.makeDefault(person, card);
      return done('已设为默认银行卡');
    }),
  );

  platform.on<'getBankCardBin'>(
    'GET /user/bankcard/bin',
    signedIn(async ({ query: { cardNo = '' } }) => {
      if (cardNo.startsWith(SLOW_ISSUER)) {
        await wait(3000);
        return ok({ bankName: '乌江银行' });
      }
      const issuer = issuerOf(cardNo);
      return issuer ? ok({ bankName: issuer.bank_name, bankCode: issuer.bank_code }) : refuse('未识别到发卡银行');
    }),
  );

  platform.on<'searchLianlianBanks'>(
    'GET /user/bankcard/lianlian-banks',
    signedIn(({ query }) => {
      const keyword = query.keyword?.trim() ?? '';
      return ok(
        page(
          banks.filter(({ bank_name, bank_code }) => `${bank_name} ${bank_code}`.includes(keyword)),
          query,
        ),
      );
    }),
  );

  platform.on<'getBankCardRegionOptions'>(
    'GET /user/bankcard/region-options',
    signedIn(() => ok({ provinces: regions })),
  );

  platform.on<'queryBankCardCnaps'>(
    'GET /user/bankcard/cnaps',
    signedIn(({ query: { bank = '', city = '', keyword = '', ...query } }) =>
      ok(
        page(
          branchesOf(bank, city).filter(({ cnaps_name }) => cnaps_name.includes(keyword.trim())),
          query,
        ),
      ),
    ),
  );
}
