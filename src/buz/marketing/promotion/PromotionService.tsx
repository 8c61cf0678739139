/*
 * Plans a promotion from a budget, a duration and an audience, and shows live what the budget may
 * bring. The typed text is the source for the budget: it is parsed on each render, and the
 * estimate, the footer total and the selected quick value all follow from that number. Submitting
 * checks the minimum, asks for confirmation, reports the outcome and then leaves the page.
 * Duration and audience do not enter the estimate.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { NumberText } from '../../../components/base/NumberText';
import { AmountField } from '../../../components/controls/AmountField';
import { ChoiceCard } from '../../../components/controls/ChoiceCard';
import { FieldLabel } from '../../../components/controls/FieldLabel';
import { BulletList } from '../../../components/lists/BulletList';
import { SpacedSections } from '../../../components/lists/SpacedSections';
import { colors, radius, space } from '../../../components/tokens';
import { presentAlert } from '../../../platform/alerts/alert';
import { createDialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showAlert, showConfirm } from '../../../platform/alerts/dialogs';
import { addThousandsSeparators, parseAmount } from '../../../services/formats/money';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { DarkCard } from '../../common/DarkCard';
import { QuickValueButtons } from '../../common/QuickValueButtons';
import { PriceBar } from '../PriceBar';
import { SampleDataPage } from '../SampleDataPage';
import { estimatePromotion } from './promotionMetrics';

/**
 * In yuan, and inclusive: exactly 10 is accepted, 9.99 is not. The footer button, the check in
 * handleSubmit and the hint below the field share this constant, so they change together.
 */
const MIN_BUDGET = 10;
/**
 * Texts rather than numbers, because a pressed value goes straight into the amount field. Write
 * them as String(budget) would, '1000' and not '1,000', since that is the form passed as the
 * selected value.
 */
const BUDGETS = ['100', '300', '500', '1000'];
const DURATIONS = ['1', '3', '7', '14', '30'];

/**
 * The id marks the selected card, and 'all' must stay among them because it is the initial choice.
 * Label and description are also joined into the label of the choice card.
 */
const AUDIENCES = [
  { id: 'all', label: '全部人群', description: '不限人群范围' },
  { id: 'local', label: '本地人群', description: '优先本地用户' },
  { id: 'age18-35', label: '18-35岁', description: '年轻消费群体' },
  { id: 'highConsume', label: '高消费人群', description: '高购买力用户' },
];

const NOTES = [
  '推广将在审核通过后开始投放',
  '预计效果仅供参考，实际效果可能有所差异',
  '投放期间可随时暂停或调整预算',
  '费用按实际曝光量扣费，不超过预算上限',
];

/** Lets the merchant plan a promotion of the shop, and estimates its results. Nothing is ordered yet. */
export function PromotionService() {
  const { goBack } = useAppNavigation();
  // Holds what was typed, not the number, so that the field keeps the merchant's own spelling
  // while an amount is being entered.
  const [text, setText] = useState('100');
  const [days, setDays] = useState('7');
  const [audience, setAudience] = useState('all');
  const budget = parseAmount(text);
  // For the initial ¥100 this gives 100 × 50 = 5,000 views, 3% of them = 150 clicks, and 5% of
  // those = 7.5, rounded to 8 purchases, at ¥20.00 per thousand views.
  const effect = estimatePromotion(budget);

  // The order of the steps matters: the minimum comes before the question, and the success message
  // is reached only after a yes. The early returns leave the page and its entries as they are.
  const handleSubmit = async () => {
    if (budget < MIN_BUDGET) return presentAlert('提示', `最低投放预算为 ¥${MIN_BUDGET}`, [{ text: '确定' }]);
    // Both dialogs below get this same object, so the question and the message that follows it
    // carry one origin and one action name.
    const origin = { ...createDialogOrigin(), actionName: '推广投放' };
    const question = `预算：¥${budget}\n推广时长：${days}天\n预计曝光量：${addThousandsSeparators(String(effect.exposures))}次`;
    if (!(await showConfirm(origin, '确认投放', question, { yes: '确认投放', no: '取消' }))) return;
    // The page closes when the button of this message is pressed, not as soon as the merchant
    // confirms.
    showAlert(origin, '投放成功', '您的推广已开始投放，请耐心等待审核', [{ text: '确定', onPress: goBack }]);
  };

  return (
    <SampleDataPage
      title="推广投放"
      footer={
        <PriceBar
          amountLabel="总计："
          amount={budget}
          label="确认投放"
          disabled={budget < MIN_BUDGET}
          onPress={() => void handleSubmit()}
        />
      }
    >
      <SpacedSections>
        <EstimatedEffect {...effect} />
        <View style={styles.section}>
          <AmountField required label="投放预算" placeholder="请输入投放预算" value={text} onChangeText={setText} />
          <AppText kind="small" color="textSoft">
            最低投放预算 ¥{MIN_BUDGET}，建议预算 ≥ ¥100 效果更佳
          </AppText>
          <QuickValueButtons unit="¥" values={BUDGETS} selectedValue={String(budget)} onSelect={setText} />
        </View>
        <View style={styles.section}>
          <FieldLabel large required label="推广时长" />
          <QuickValueButtons unit="天" values={DURATIONS} selectedValue={days} onSelect={setDays} />
          <AppText kind="small" color="textSoft">
            推广将在所选天数内持续投放
          </AppText>
        </View>
        <View accessibilityRole="radiogroup" style={styles.section}>
          <FieldLabel large label="目标人群" note="(可选)" />
          {AUDIENCES.map(({ id, label, description }) => (
            <ChoiceCard
              key={id}
              onPage
              label={`${label}，${description}`}
              selected={id === audience}
              onPress={() => setAudience(id)}
            >
              <View>
                <AppText strong>{label}</AppText>
                <AppText kind="small" color="textSoft">
                  {description}
                </AppText>
              </View>
            </ChoiceCard>
          ))}
        </View>
        <View style={styles.notes}>
          <BulletList title="投放说明" lines={NOTES} />
        </View>
      </SpacedSections>
    </SampleDataPage>
  );
}

/**
 * The props are typed as the result of estimatePromotion, so a field renamed there shows up here
 * as a type error. The cost arrives as finished text, such as "20.00", or "0" when the budget
 * brings no views, and therefore gets only its currency sign.
 */
const EstimatedEffect = ({ exposures, clicks, conversions, cost }: ReturnType<typeof estimatePromotion>) => (
  <DarkCard style={styles.effect}>
    <AppText kind="title" color="onInk">
      预计效果
    </AppText>
    <View>
      <AppText kind="small" color="onInkSoft">
        预计曝光量
      </AppText>
      <NumberText size="l" color="onInk">
        {addThousandsSeparators(String(exposures))}
      </NumberText>
    </View>
    <View style={styles.both}>
      <View style={styles.half}>
        <AppText kind="small" color="onInkSoft">
          预计点击量
        </AppText>
        <NumberText size="m" color="onInk">
          {addThousandsSeparators(String(clicks))}
        </NumberText>
      </View>
      <View style={styles.half}>
        <AppText kind="small" color="onInkSoft">
          预计转化量
        </AppText>
        <NumberText size="m" color="onInk">
          {conversions}
        </NumberText>
      </View>
    </View>
    <AppText kind="small" color="onInkSoft">
      平均每千次曝光成本：
      <NumberText size="xs" color="onInk">
        ¥{cost}
      </NumberText>
    </AppText>
  </DarkCard>
);

const styles = StyleSheet.create({
  section: { gap: space.m },
  effect: { gap: space.m },
  both: { flexDirection: 'row' },
  half: { flex: 1 },
  notes: { padding: space.l, borderRadius: radius.l, backgroundColor: colors.warningSoft },
});
