/*
 * Shows the form's current values as read-only sections for a last look before submission. The
 * sections are computed from form.values on each render, so going back and correcting a field
 * changes them without any copy to keep in step. When the values call for a corporate transfer, a
 * notice explains that one more step follows before the application can be submitted. The
 * heading's ref comes from a hook called inside the JSX, so that element must stay unconditional
 * to keep React's hook order.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../../components/base/AppText';
import { IconWithCircle } from '../../../../components/icons/IconWithCircle';
import { space } from '../../../../components/tokens';
import { useStepHeadingRef } from '../../common/ApplicationFormScreen';
import { ApplicationSections } from '../../common/Facts';
import { Notice } from '../../common/Notice';
import { needsCorporateTransferStep } from '../merchantForm';
import { getFormSections } from '../summary';
import type { MerchantApply } from '../useMerchantApply';

/** Step 5: shows all data once more before the user submits it. */
export const ConfirmDataStep = ({ apply: { form, loaded } }: { apply: MerchantApply }) => (
  <>
    <View style={styles.head}>
      <IconWithCircle name="xrili" size={32} circleColor="butter" />
      <View style={styles.fill}>
        <AppText ref={useStepHeadingRef()} kind="heading" accessibilityRole="header">
          申请信息确认
        </AppText>
        <AppText kind="small" color="textSoft">
          请逐项确认以下资料无误后再提交，如需修改请点击「上一步」返回。
        </AppText>
      </View>
    </View>
    <ApplicationSections sections={getFormSections(form.values, loaded)} />
    {needsCorporateTransferStep(form.values) && (
      <Notice
        title="下一步：对公验证说明"
        lines={[
          '您选了公司对公收款，还要再多一步「转一小笔钱确认」。请先看看上面填的结算信息对不对，点「下一步」看说明，到最后一页再点「提交申请」。提交成功后，页面会告诉您转给谁、转多少钱、备注写什么。',
        ]}
      />
    )}
  </>
);

const styles = StyleSheet.create({
  head: { flexDirection: 'row', gap: space.l, paddingHorizontal: space.xs, paddingBottom: space.s },
  fill: { flex: 1 },
});
