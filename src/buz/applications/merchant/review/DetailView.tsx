/*
 * Loads one merchant application by its id and shows it as cards: an overview, a panel for
 * verifying a corporate transfer when the record carries data for one, and the sections built by
 * recordSections. Submitting in that panel reloads the record, so the cards catch up with the new
 * state. A rejected record also offers three ways back into the form, which run through the
 * reentry object; the parent's onApply follows once the chosen one succeeds.
 */
import { StyleSheet, View } from 'react-native';

import type { MerchantApplicationRecord } from '../../../../api/account/merchantApplication';
import { apiService } from '../../../../api/ApiService';
import type { Id } from '../../../../api/core/fields';
import { AppText } from '../../../../components/base/AppText';
import { Card } from '../../../../components/base/Card';
import { Button, ButtonRow } from '../../../../components/controls/Button';
import { Loaded } from '../../../../components/page/Loaded';
import { Screen } from '../../../../components/page/Screen';
import { ScreenHeader } from '../../../../components/page/ScreenHeader';
import { space } from '../../../../components/tokens';
import { useOneAtATime } from '../../../../hooks/useOneAtATime';
import { useScreenData } from '../../../../hooks/useScreenData';
import { ApplicationOverview } from '../../common/ApplicationOverview';
import { ApplicationSections } from '../../common/Facts';
import { CorporateTransferVerifyPanel } from '../../common/transfer/CorporateTransferVerifyPanel';
import type { Reentry } from '../useReentry';
import { recordSections } from './recordSections';

interface Props {
  id: Id;
  reentry: Reentry;
  onApply: () => void;
  onBack: () => void;
}

/** One application, as the platform keeps it. */
export function DetailView({ id, reentry, onApply, onBack }: Props) {
  // The method is passed detached from apiService, so it has to work without `this`.
  const application = useScreenData(id, apiService.getMerchantApplyDetail);
  return (
    <Screen header={<ScreenHeader title="申请详情" onBack={onBack} />}>
      <Loaded of={application}>
        {(record) => (
          <View style={styles.cards}>
            <MerchantRecord record={record} id={id} onChanged={() => void application.reload()} />
            {record.status === 'rejected' && <WaysBack {...{ record, id, reentry, onApply }} />}
          </View>
        )}
      </Loaded>
    </Screen>
  );
}

interface RecordProps {
  record: MerchantApplicationRecord;
  /**
   * Passed apart from the record and spread before it into the overview, so an id held by the
   * record itself would win.
   */
  id: Id;
  onChanged: () => void;
}

/** All that a merchant's application says, for whoever looks it up. */
export const MerchantRecord = ({ record, id, onChanged }: RecordProps) => (
  <>
    <ApplicationOverview application={{ id, ...record }} letters="MA" />
    {record.corporate_transfer_verify && (
      <Card style={styles.transfer}>
        <AppText kind="title">对公打款验证</AppText>
        <CorporateTransferVerifyPanel
          bizType="merchant_apply"
          applicationId={id}
          payload={record.corporate_transfer_verify}
          onSubmitted={onChanged}
        />
      </Card>
    )}
    <ApplicationSections sections={recordSections(record)} />
  </>
);

/** What was refused can be mended, or begun anew. */
function WaysBack({ record, id, reentry, onApply }: Omit<Props, 'onBack'> & { record: MerchantApplicationRecord }) {
  // One lock serves the three buttons: while one way runs, busy disables them all, so a second
  // can't start alongside it.
  const { busy, run } = useOneAtATime();
  // Turns a way into a press handler. The promise is dropped with void, so the outcome shows only
  // through busy and onApply.
  const enter = (way: () => Promise<boolean>) => () =>
    void run(async () => {
      // A way that resolves to false leaves the user on this screen instead of opening a form that
      // was not prepared.
      if (await way()) onApply();
    });
  return (
    <View style={styles.ways}>
      <AppText kind="small" color="textSoft" center>
        您的申请已被拒绝，请根据拒绝原因修改资料后重新提交
      </AppText>
      <ButtonRow>
        <Button kind="outline" label="重新填写" disabled={busy} onPress={enter(() => reentry.startOverApplication())} />
        <Button
          label="编辑资料"
          disabled={busy}
          onPress={enter(() => reentry.openRejectedApplicationForEditing(record, id))}
        />
      </ButtonRow>
      <Button
        kind="ink"
        label="从草稿继续"
        disabled={busy}
        onPress={enter(() => reentry.continueFromDraftWhenRejected(id))}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  cards: { gap: space.m },
  transfer: { gap: space.l },
  ways: { gap: space.m, paddingTop: space.s },
});
