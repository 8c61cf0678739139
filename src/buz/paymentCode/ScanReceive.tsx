/*
 * Renders a form for a payment amount and an optional discount percentage, and shows what the
 * merchant would receive after the discount. Both inputs are held as text, and the numbers are
 * parsed from it on each render, so the fields, the quick buttons and the summary share one
 * source. The start button ends in an alert.
 */
import { useState } from 'react';

import { AppText } from '../../components/base/AppText';
import { Card } from '../../components/base/Card';
import { AmountField } from '../../components/controls/AmountField';
import { Button, ButtonRow } from '../../components/controls/Button';
import { TextField } from '../../components/controls/TextField';
import { Amount } from '../../components/figures/Amount';
import { DetailRow } from '../../components/lists/DetailRow';
import { Section } from '../../components/lists/ListRow';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { presentAlert } from '../../platform/alerts/alert';
import { cleanAmountText, parseAmount } from '../../services/formats/money';
import { QUICK_AMOUNTS, QuickValueButtons } from '../common/QuickValueButtons';

/**
 * Text rather than numbers, because a chosen value goes straight into the percentage state, which
 * holds the field's text.
 */
const QUICK_PERCENTS = ['5', '10', '15', '20'];

/** Lets the merchant enter an amount before scanning the customer's code. The scan itself isn't implemented yet. */
export function ScanReceive() {
  // An empty string means that nothing was entered. The quick percentages and the summary are then
  // left out.
  const [amount, setAmount] = useState('');
  const [percent, setPercent] = useState('');
  const sum = parseAmount(amount);
  // The summary shows sum * (1 - share / 100): an amount of 200 with 15 percent gives 200 * 0.85 =
  // 170.
  const share = parseAmount(percent);

  const clear = () => {
    setAmount('');
    setPercent('');
  };
  // The upper limit is checked here, on the press, and not while typing. Exactly 100 passes, 100.5
  // doesn't.
  const start = () => presentAlert('提示', share > 100 ? '让利百分比应在0-100之间' : '开始扫码收款功能待实现');

  return (
    <Screen
      header={<ScreenHeader title="扫一扫收款" />}
      footer={
        <ButtonRow>
          <Button label="清空" kind="outline" onPress={clear} />
          <Button label="开始扫码" disabled={sum === 0} onPress={start} />
        </ButtonRow>
      }
    >
      <Card>
        <AmountField
          label="收款金额"
          placeholder="请输入收款金额"
          hint="请输入需要收款的金额"
          maxLength={10}
          value={amount}
          onChangeText={setAmount}
        />
      </Card>
      <Card>
        <TextField
          form={undefined}
          label="让利百分比"
          note="选填"
          placeholder="0"
          hint="设置让利百分比，范围0-100%"
          inputMode="decimal"
          maxLength={5}
          endContent={<AppText>%　</AppText>}
          value={percent}
          onChangeText={(text) => setPercent(cleanAmountText(text))}
        />
      </Card>
      <QuickValueButtons title="快捷金额" unit="¥" values={QUICK_AMOUNTS} selectedValue={amount} onSelect={setAmount} />
      {amount !== '' && (
        <>
          <QuickValueButtons
            title="快捷让利"
            unit="%"
            values={QUICK_PERCENTS}
            selectedValue={percent}
            onSelect={setPercent}
          />
          <Section>
            <DetailRow label="收款金额" value={<Amount value={sum} />} />
            {percent !== '' && <DetailRow label="让利百分比" value={`${percent}%`} />}
            {percent !== '' && <DetailRow label="实际收款" value={<Amount value={sum * (1 - share / 100)} />} />}
          </Section>
        </>
      )}
    </Screen>
  );
}
