/*
 * Loads one application by its id and shows its overview and sections. A record with transfer data
 * also gets a panel for verifying the company account, and submitting there reloads the record so
 * that the page shows the new state. A rejected record ends with two ways to apply again, which
 * fill or finish the shared form first and then call onApply to leave for it.
 */
import { StyleSheet, View } from 'react-native';

import type { AgentApplicationRecord } from '../../../../api/account/agentApplication';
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
import { ask } from '../../../../platform/alerts/ask';
import { ApplicationOverview } from '../../common/ApplicationOverview';
import { chooseSource } from '../../common/chooseSource';
import { ApplicationSections } from '../../common/Facts';
import { CorporateTransferVerifyPanel } from '../../common/transfer/CorporateTransferVerifyPanel';
import { formOf } from '../agentApplication';
import { hasContent, type AgentForm } from '../agentForm';
import { recordSections } from './recordSections';

interface Props {
  id: Id;
  form: AgentForm;
  onApply: () => void;
  onBack: () => void;
}

/** One application, as the platform keeps it. */
export function DetailView({ id, form, onApply, onBack }: Props) {
  const application = useScreenData(id, apiService.getAgentApplyDetail);
  return (
    <Screen header={<ScreenHeader title="申请详情" onBack={onBack} />}>
      <Loaded of={application}>
        {(record) => (
          <View style={styles.cards}>
            <ApplicationOverview application={{ id, ...record }} letters="LMRAG" />
            {record.corporate_transfer_verify && (
              <Card style={styles.transfer}>
                <AppText kind="title">对公打款验证</AppText>
                <CorporateTransferVerifyPanel
                  bizType="agent_apply"
                  applicationId={id}
                  payload={record.corporate_transfer_verify}
                  onSubmitted={() => void application.reload()}
                />
              </Card>
            )}
            <ApplicationSections sections={recordSections(record)} />
            {record.status === 'rejected' && <WaysBack record={record} form={form} onApply={onApply} />}
          </View>
        )}
      </Loaded>
    </Screen>
  );
}

/** What was refused can be mended, or begun anew. No draft is lost by it unasked. */
function WaysBack({ record, form, onApply }: Pick<Props, 'form' | 'onApply'> & { record: AgentApplicationRecord }) {
  // Both buttons share this one guard, so editing and starting over are disabled together while
  // either is running.
  const { busy, run } = useOneAtATime();

  const edit = () =>
    run(async () => {
      // A draft that can't be read counts as no draft, so the user can still edit from the record.
      const stored = await form.readDraft().catch(() => undefined);
      const draft = stored && form.restore(stored);
      // The user is asked only if there is a real choice. A missing draft, or one in which no
      // field is filled in, leads straight to the record.
      const source = draft && hasContent(draft) ? await chooseSource() : 'record';
      // No choice was made, so neither refill nor onApply runs and the user stays on this page.
      if (!source) return;
      // The source can be 'draft' only after chooseSource was called, and that needs a draft, so
      // the assertion holds. The form must be refilled before onApply opens it.
      form.refill(source === 'draft' ? draft! : formOf(record));
      onApply();
    });

  const startOver = () =>
    run(async () => {
      const isSure = await ask('确认重新填写', '确定要清空并重新填写吗？之前填写的资料将被清除。', {
        no: '取消',
        danger: true,
      });
      // Nothing has been touched up to this point, so declining leaves the form as it was.
      if (!isSure) return;
      // Waits for the form to finish before opening it. If this fails, onApply isn't called and
      // the user doesn't land in a form that still holds the earlier data.
      await form.finish();
      onApply();
    });

  return (
    <View style={styles.ways}>
      <AppText kind="small" color="textSoft" center>
        您的申请已被拒绝，请根据拒绝原因修改资料后重新提交
      </AppText>
      <ButtonRow>
        <Button kind="outline" label="重新填写" disabled={busy} onPress={() => void startOver()} />
        <Button label="编辑资料" disabled={busy} onPress={() => void edit()} />
      </ButtonRow>
    </View>
  );
}

const styles = StyleSheet.create({
  cards: { gap: space.m },
  transfer: { gap: space.l },
  ways: { gap: space.m, paddingTop: space.s },
});
