/*
 * Shows the page that explains an application, takes the user's agreement and moves the form on to
 * its first step. The component keeps no state of its own: the checkbox reads and writes `agreed`
 * in the form's values, and the main button changes `step` there. A press on that button ends in
 * an alert, in the draft dialog or in step 1, depending on the agreement and on whether a draft
 * still waits for a choice.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { NumberText } from '../../../components/base/NumberText';
import { Button } from '../../../components/controls/Button';
import { Checkbox } from '../../../components/controls/Checkbox';
import { TextLink } from '../../../components/controls/TextLink';
import { Illustration } from '../../../components/drawings/Illustration';
import type { IllustrationName } from '../../../components/drawings/illustrations';
import { colors, radius, space } from '../../../components/tokens';
import { useScreenSize } from '../../../hooks/useScreenSize';
import { presentAlert } from '../../../platform/alerts/alert';
import { openRoute } from '../../../services/navigation/openRoute';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import type { ApplicationForm, ApplicationValues } from './useApplicationForm';

interface Props<Values extends ApplicationValues> {
  form: ApplicationForm<Values>;
  title: string;
  subtitle: string;
  illustration: IllustrationName;
  /**
   * The order matters, since the numbers in the circles come from the position. Titles must differ
   * from each other because they serve as React keys.
   */
  stages: readonly { title: string; text: string }[];
}

/** The page before the first step: it explains the process and asks the user to accept the terms. */
export function ApplicationIntro<Values extends ApplicationValues>({
  form,
  title,
  subtitle,
  illustration,
  stages,
}: Props<Values>) {
  const { navigate } = useAppNavigation();
  // The illustration has a fixed width of 112, so it is dropped on very narrow screens to leave
  // that room to the title and subtitle.
  const { isVeryNarrow } = useScreenSize();
  const { agreed } = form.values;

  // Both checks return early and leave `step` as it is. The agreement comes first, so the draft
  // dialog can't open from here before the terms are accepted.
  const start = () =>
    form.runIfValid(async () => {
      if (!agreed) return presentAlert('提示', '请先阅读并同意相关协议');
      // The user has closed the draft dialog without a choice. Ask again, because new input would replace the draft.
      if (await form.hasUndecidedDraft()) return form.setDraftDialog('found');
      // Reached only with the terms accepted and no draft waiting for a choice. The question of
      // the draft is marked as decided before the form leaves this page.
      form.setDraftDecided(true);
      // The cast is needed because TypeScript can't prove that a literal fits a Partial of the
      // generic `Values`, even though every `Values` extends ApplicationValues.
      form.change({ step: 1 } as Partial<Values>);
    });

  // The links are siblings of the checkbox, not children, so each has a press of its own. The
  // checkbox's label therefore names both documents in full, while its visible text stops before
  // them.
  return (
    <>
      <View style={styles.banner}>
        <View style={styles.fill}>
          <AppText kind="heading" accessibilityRole="header">
            {title}
          </AppText>
          <AppText color="textSoft">{subtitle}</AppText>
        </View>
        {!isVeryNarrow && <Illustration name={illustration} width={112} />}
      </View>
      <Card style={styles.stages}>
        {stages.map((stage, index) => (
          <View key={stage.title} style={styles.stage}>
            <View style={styles.number}>
              <NumberText maxFontSizeMultiplier={1}>{index + 1}</NumberText>
            </View>
            <View style={styles.fill}>
              <AppText kind="title">{stage.title}</AppText>
              <AppText kind="small" color="textSoft">
                {stage.text}
              </AppText>
            </View>
          </View>
        ))}
      </Card>
      <View style={styles.agreement}>
        <Checkbox
          label="我已阅读并同意《服务协议》和《隐私政策》"
          checked={agreed}
          onChange={(agreed) => form.change({ agreed } as Partial<Values>)}
        >
          <AppText kind="small" color="textSoft">
            我已阅读并同意
          </AppText>
        </Checkbox>
        <TextLink label="《服务协议》" style={styles.title} onPress={() => navigate('BuzServiceAgreement')} />
        <AppText kind="small" color="textSoft">
          和
        </AppText>
        <TextLink label="《隐私政策》" style={styles.title} onPress={() => navigate('BuzPrivacyPolicy')} />
      </View>
      <Button label="我已知晓" onPress={() => void start()} />
      <CustomerServiceButton />
    </>
  );
}

export const CustomerServiceButton = () => (
  <Button kind="quiet" label="联系客服" icon="xkefu" onPress={() => openRoute('Service')} />
);

/**
 * The circle of a stage is fixed at 28 by 28. Its number is kept from growing with the system font
 * size, or it could outgrow the circle.
 */
const styles = StyleSheet.create({
  banner: { flexDirection: 'row', alignItems: 'center', gap: space.l, paddingHorizontal: space.xs },
  fill: { flex: 1 },
  stages: { gap: space.xl, paddingVertical: space.xl },
  stage: { flexDirection: 'row', gap: space.m },
  number: {
    width: 28,
    height: 28,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.full,
    backgroundColor: colors.accentSoft,
  },
  agreement: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center' },
  // The left half of the character 《 is empty. Without this negative margin, the text needs a second line on the
  // smallest phones.
  title: { marginLeft: -space.xs },
});
