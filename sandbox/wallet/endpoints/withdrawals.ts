import type { WithdrawApplication, WithdrawRole, WithdrawUnifiedRecord } from '../../../src/api/account/withdrawals';
import { localTime } from '../../core/localTime';
import { signedIn, type Platform } from '../../core/Platform';
import { done, ok, page, refuse } from '../../core/replies';
import { accountsOf } from '../BankCards';
import { Withdrawals, type Withdrawal } from '../Withdrawals';

const WALLETS: Record<WithdrawRole, string> = { consumer: '消费券', merchant: '店铺消费券', agent: '代理收益' };

/** Sending money to a bank card. */
export function withdrawals(platform: Platform): void {
  const known = platform.of(Withdrawals);

  platform.on<'getWithdrawUnifiedContext'>(
    'GET /user/withdraw/unified/context',
    signedIn(({ person, query }) => {
      const role = query.role as WithdrawRole;
      return ok({
        walletLabel: WALLETS[role],
        availableAmount: known.available(person, role),
        ...(role === 'agent' && { frozenAmount: 0 }),
      });
    }),
  );

  platform.on<'getWithdrawUnifiedBankCards'>(
    'GET /user/withdraw/unified/bank-cards',
    signedIn(({ person, query }) => {
      const list = accountsOf(platform, query.role as WithdrawRole).of(person);
      return ok({ list, total: list.length });
    }),
  );

  platform.on<'applyWithdrawUnified'>(
    'POST /user/withdraw/unified/apply',
    signedIn(({ person, body }) => {
      const { role, amount, bankCardId, paymentPassword } = body as WithdrawApplication;
      const card = accountsOf(platform, role).find(person, bankCardId);
      if (!person.paymentPassword) return refuse('请先设置支付密码');
      if (person.paymentPassword !== paymentPassword) return refuse('支付密码错误');
      if (!card) return refuse('银行卡不存在，请重新选择');
      if (!(amount > 0)) return refuse('提现金额不正确');
      if (amount > known.available(person, role)) return refuse('可提现余额不足');
      known.apply({ person, role, amount, card });
      return done('提现申请已提交');
    }),
  );

  platform.on<'getWithdrawUnifiedRecords'>(
    'GET /user/withdraw/unified/records',
    signedIn(({ person, query: { role, status = 'all', ...query } }) => {
      const fits = (each: Withdrawal) =>
        each.person === person && each.role === role && (!status || status === 'all' || each.status === status);
      return ok(page(known.all.filter(fits).toReversed().map(asRecord), query));
    }),
  );

  const newest = () => known.all.findLast(({ status }) => status === 'pending');
  platform.event('钱包', '最新的提现到账', () => known.settle(newest()));
  platform.event('钱包', '最新的提现被拒绝', () => known.settle(newest(), '银行卡户名与实名信息不一致'));
}

const asRecord = ({ uuid, amount, card, status, at, reason }: Withdrawal): WithdrawUnifiedRecord => ({
  applicationUuid: uuid,
  amount,
  applyTime: localTime(at),
  bankName: card.bankName || undefined,
  cardLast4: card.cardNumber,
  status,
  rejectReason: reason,
});
