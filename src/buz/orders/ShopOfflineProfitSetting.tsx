/*
 * Form for one percentage. The current ratio and the number of changes used come in as route
 * parameters, while the server is only asked whether an application is still pending. The button
 * stays disabled while that answer is loading, while an application is pending, or once the yearly
 * changes are used up. A submitted value passes the form's checks and goes to applyForPointsRatio,
 * whose callback either explains the failure and stays here, or confirms and goes back.
 */
import { apiService } from '../../api/ApiService';
import { readFlag, readNumber } from '../../api/core/fields';
import { AppText } from '../../components/base/AppText';
import { Card } from '../../components/base/Card';
import { AmountField } from '../../components/controls/AmountField';
import { Button } from '../../components/controls/Button';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { useForm } from '../../hooks/useForm';
import { useScreenData } from '../../hooks/useScreenData';
import type { DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlertAndWait } from '../../platform/alerts/dialogs';
import { showReasonIfNotDone } from '../../services/exactlyOnce/showReasonIfNotDone';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { useParams } from '../../services/navigation/useParams';
import { applyForPointsRatio } from './applyForPointsRatio';

const MIN_PERCENT = 5;
const MAX_PERCENT = 20;
const CHANGES_PER_YEAR = 3;

/**
 * Lets the merchant apply for another points ratio, which is the share of a counter payment that customers get back as
 * points.
 */
export function ShopOfflineProfitSetting() {
  const navigation = useAppNavigation();
  const { profitRatio, changeCountThisYear } = useParams('ShopOfflineProfitSetting');
  // A count that can't be read is taken as 0, so it doesn't block the form. With 3 used changes, 3
  // >= 3 disables the button.
  const used = readNumber(changeCountThisYear) ?? 0;
  const isUsedUp = used >= CHANGES_PER_YEAR;
  // An empty or refused reply counts as "nothing pending", so it doesn't keep the button disabled.
  const status = useScreenData(() => apiService.getOfflineProfitRatioApplyStatus(), {
    whenEmpty: { hasPending: false },
    whenRefused: { hasPending: false },
  });
  const isPending = readFlag(status.data?.hasPending);
  const { field, submit, busy } = useForm(
    { kind: 'points ratio', recordId: 'own' },
    { ratio: String(readNumber(profitRatio) ?? 15) },
    {
      // Number('') is 0, a whole number, so an empty field needs its own message. 12.5 breaks the
      // second rule, 21 the third; 5 and 20 themselves pass.
      check: ({ ratio }) => [
        [!ratio && '请输入积分比（范围：5%~20%）', 'ratio'],
        // The user can't type decimals, but the current ratio may have some.
        [!Number.isInteger(Number(ratio)) && '积分比必须为整数', 'ratio'],
        [(Number(ratio) < MIN_PERCENT || Number(ratio) > MAX_PERCENT) && '积分比需在 5%~20% 之间', 'ratio'],
      ],
    },
  );

  const apply = ({ ratio }: { ratio: string }, origin: DialogOrigin) =>
    applyForPointsRatio(
      Number(ratio),
      async (result, origin) => {
        // The status is loaded again because an application may be pending by now, in which case
        // the button gets disabled.
        if (showReasonIfNotDone(result, origin)) {
          void status.reload();
          return false;
        }
        // Wait until the merchant has closed the message before leaving the screen.
        await showAlertAndWait(origin, '提示', '已提交，请等待审核', [{ text: '确定' }]);
        navigation.goBack();
        return true;
      },
      origin,
    );

  return (
    <Screen fieldsLocked={busy} header={<ScreenHeader title="线下订单积分比" />}>
      <Card>
        <AmountField
          isWholeNumber
          label="积分比（%）"
          placeholder="15"
          maxLength={3}
          hint={`积分比范围：5%~20%（一年只能更改3次，本年已用 ${used}/3 次）`}
          {...field('ratio')}
        />
      </Card>
      <Button
        label="提交申请"
        busy={busy}
        disabled={status.isLoading || isPending || isUsedUp}
        onPress={() => void submit(apply)}
      />
      {isPending && (
        <AppText strong center color="accentText">
          您有待审核的申请，请等待审核
        </AppText>
      )}
    </Screen>
  );
}
