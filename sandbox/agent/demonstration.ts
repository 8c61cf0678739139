import { daysAgo } from '../core/localTime';
import type { Platform } from '../core/Platform';
import { AgentAccounts } from '../wallet/BankCards';
import { Withdrawals } from '../wallet/Withdrawals';
import { AgentLedger } from './AgentLedger';

/** What 周敏 had before, and what she has taken out. Her part of each payment comes by itself. */
export function demonstration(platform: Platform): void {
  const person = platform.people.withUuid('person-zhou')!;
  const ledger = platform.of(AgentLedger);
  const withdrawals = platform.of(Withdrawals);
  ledger.post(person, 36.8, {
    category: 'carry_over',
    status: 'archived',
    title: '历史收益结转',
    at: daysAgo(400, '09:00:00'),
  });
  // Before the first payment that is on record, at all hours at which people eat.
  for (let week = 0; week < 52; week += 1)
    ledger.post(person, 40 + ((week * 37) % 60), {
      category: 'commission',
      title: '线下订单分红',
      at: daysAgo(30 + 7 * week, `${10 + ((week * 5) % 12)}:30:00`),
    });
  ledger.post(person, 200, {
    category: 'bonus',
    status: 'completed',
    title: '区域活跃奖励',
    at: daysAgo(12, '10:00:00'),
    remark: '上月区域活跃商家达标',
  });

  const card = platform.of(AgentAccounts).add(person, '农业银行', '6228490055512346021', {
    accountName: '贵阳云栖商务服务有限公司',
    accountType: 'corporate',
  });
  const earlier = [
    [1250, 30],
    [800, 4, '银行卡户名与实名信息不一致'],
    [300, 1],
  ] as const;
  for (const [amount, days, refusal] of earlier) {
    const made = withdrawals.apply({ person, role: 'agent', amount, card, at: daysAgo(days, '18:20:31') });
    if (days > 1) withdrawals.settle(made, refusal, daysAgo(days - 1, '11:00:00'));
  }
}
