/*
 * Shows the filled-in form once more for confirmation and has no inputs of its own. formSections
 * turns form.values and known into sections, which ApplicationSections draws, so a new form field
 * appears here only if formSections covers it. If needsCorporateTransferStep holds for the values,
 * a notice below the sections prepares the user for the additional transfer.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../../components/base/AppText';
import { IconWithCircle } from '../../../../components/icons/IconWithCircle';
import { space } from '../../../../components/tokens';
import { useStepTitle } from '../../common/ApplicationFrame';
import { ApplicationSections } from '../../common/Facts';
import { Notice } from '../../common/Notice';
import { needsCorporateTransferStep } from '../merchantForm';
import { formSections } from '../summary';
import type { MerchantApply } from '../useMerchantApply';

/** Everything once more, before it is sent. */
export const ReviewStep = ({ apply: { form, known } }: { apply: MerchantApply }) => (
  <>
    <View style={styles.head}>
      <IconWithCircle name="xrili" size={32} circleColor="butter" />
      <View style={styles.fill}>
        <AppText ref={useStepTitle()} kind="heading" accessibilityRole="header">
          申请信息确认
        </AppText>
        <AppText kind="small" color="textSoft">
          请逐项确认以下资料无误后再提交，如需修改请点击「上一步」返回。
        </AppText>
      </View>
    </View>
    <ApplicationSections sections={formSections(form.values, known)} />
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

/**
 * fill gives the title and its hint the width left beside the icon, so they wrap instead of
 * running out of the row.
 */
const styles = StyleSheet.create({
  head: { flexDirection: 'row', gap: space.l, paddingHorizontal: space.xs, paddingBottom: space.s },
  fill: { flex: 1 },
});
