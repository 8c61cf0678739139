import { daysAgo } from '../core/dates';
import type { LocalServer } from '../core/LocalServer';
import { AgentWithdrawAccounts } from '../wallet/BankCards';
import { Withdrawals } from '../wallet/Withdrawals';
import { AgentLedger } from './AgentLedger';

/** Adds the past income and withdrawals of the demo agent 周敏. Demo payments add her commission themselves. */
export function addDemoData(server: LocalServer): void {
  const user = server.users.findByUuid('person-zhou')!;
  const ledger = server.getState(AgentLedger);
  const withdrawals = server.getState(Withdrawals);
  ledger.addEntry(user, 36.8, {
    category: 'carry_over',
    status: 'archived',
    title: '历史收益结转',
    at: daysAgo(400, '09:00:00'),
  });
  // Add one commission a week for the past year, at different hours of the day.
  for (let week = 0; week < 52; week += 1)
    ledger.addEntry(user, 40 + ((week * 37) % 60), {
      category: 'commission',
      title: '线下订单分红',
      at: daysAgo(30 + 7 * week, `${10 + ((week * 5) % 12)}:30:00`),
    });
  ledger.addEntry(user, 200, {
    category: 'bonus',
    status: 'completed',
    title: '区域活跃奖励',
    at: daysAgo(12, '10:00:00'),
    remark: '上月区域活跃商家达标',
  });

  const card = server.getState(AgentWithdrawAccounts).add(user, '农业银行', '6228490055512346021', {
    accountName: '贵阳云栖商务服务有限公司',
    accountType: 'corporate',
  });
  const earlier = [
    [1250, 30],
    [800, 4, '银行卡户名与实名信息不一致'],
    [300, 1],
  ] as const;
  for (const [amount, days, refusal] of earlier) {
    const created = withdrawals.apply({ user, role: 'agent', amount, card, at: daysAgo(days, '18:20:31') });
    if (days > 1) withdrawals.review(created, refusal, daysAgo(days - 1, '11:00:00'));
  }
}
