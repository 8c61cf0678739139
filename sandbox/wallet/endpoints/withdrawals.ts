/*
 * Answers the sandbox's requests about withdrawals: how much a wallet can pay out, to which cards,
 * the application itself and the list of earlier ones. Each handler needs a signed-in user, and
 * the role in the request chooses the wallet and the card store. An application passes a row of
 * checks before it reaches the `Withdrawals` state, from which the records are read. Two events
 * then settle the newest pending application.
 */
import type { WithdrawApplication, WithdrawRole, WithdrawUnifiedRecord } from '../../../src/api/account/withdrawals';
import { formatDateTime } from '../../core/dates';
import { requireSignIn, type LocalServer } from '../../core/LocalServer';
import { ok, okWithMessage, paginate, refuse } from '../../core/replies';
import { getBankCardStore } from '../BankCards';
import { Withdrawals, type Withdrawal } from '../Withdrawals';

const WALLETS: Record<WithdrawRole, string> = { consumer: '消费券', merchant: '店铺消费券', agent: '代理收益' };

export function addWithdrawalEndpoints(server: LocalServer): void {
  const withdrawalStore = server.getState(Withdrawals);

  server.addEndpoint<'getWithdrawUnifiedContext'>(
    'GET /user/withdraw/unified/context',
    requireSignIn(({ user, query }) => {
      const role = query.role as WithdrawRole;
      // Spreading `false` adds no field, so only agents receive `frozenAmount`.
      return ok({
        walletLabel: WALLETS[role],
        availableAmount: withdrawalStore.getAvailableAmount(user, role),
        ...(role === 'agent' && { frozenAmount: 0 }),
      });
    }),
  );

  server.addEndpoint<'getWithdrawUnifiedBankCards'>(
    'GET /user/withdraw/unified/bank-cards',
    requireSignIn(({ user, query }) => {
      const list = getBankCardStore(server, query.role as WithdrawRole).findByUser(user);
      return ok({ list, total: list.length });
    }),
  );

  server.addEndpoint<'applyWithdrawUnified'>(
    'POST /user/withdraw/unified/apply',
    requireSignIn(({ user, body }) => {
      const { role, amount, bankCardId, paymentPassword } = body as WithdrawApplication;
      const card = getBankCardStore(server, role).find(user, bankCardId);
      // The order of the checks decides which message appears. A missing card is reported only
      // after the password matched, although the card was looked up earlier.
      if (!user.paymentPassword) return refuse('请先设置支付密码');
      if (user.paymentPassword !== paymentPassword) return refuse('支付密码错误');
      if (!card) return refuse('银行卡不存在，请重新选择');
      // Written as a negation so that NaN or a missing amount is refused, too. Both would pass
      // `amount <= 0` and also the comparison with the balance below.
      if (!(amount > 0)) return refuse('提现金额不正确');
      // The whole balance may be withdrawn: with 268.5 available, 268.5 passes and 268.51 is
      // refused.
      if (amount > withdrawalStore.getAvailableAmount(user, role)) return refuse('可提现余额不足');
      withdrawalStore.apply({ user, role, amount, card });
      return okWithMessage('提现申请已提交');
    }),
  );

  server.addEndpoint<'getWithdrawUnifiedRecords'>(
    'GET /user/withdraw/unified/records',
    requireSignIn(({ user, query: { role, status = 'all', ...query } }) => {
      // A missing or empty status selects the same records as "all". The rest of the query goes to
      // `paginate`.
      const fits = (each: Withdrawal) =>
        each.user === user && each.role === role && (!status || status === 'all' || each.status === status);
      // Newest first. This reversal and `newest` below both count on the store keeping later
      // applications at the end.
      return ok(paginate(withdrawalStore.all.filter(fits).toReversed().map(asRecord), query));
    }),
  );

  // Searches the withdrawals of all users and roles. Without a pending one it returns undefined,
  // which is passed on to `review`.
  const newest = () => withdrawalStore.all.findLast(({ status }) => status === 'pending');
  server.addEvent('钱包', '最新的提现到账', () => withdrawalStore.review(newest()));
  server.addEvent('钱包', '最新的提现被拒绝', () => withdrawalStore.review(newest(), '银行卡户名与实名信息不一致'));
}

const asRecord = ({ uuid, amount, card, status, at, reason }: Withdrawal): WithdrawUnifiedRecord => ({
  applicationUuid: uuid,
  amount,
  applyTime: formatDateTime(at),
  bankName: card.bankName || undefined,
  cardLast4: card.cardNumber,
  status,
  rejectReason: reason,
});
