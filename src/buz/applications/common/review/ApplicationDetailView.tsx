import { StyleSheet, View } from 'react-native';

import type { StoredApplication } from '../../../../api/account/corporateTransfer';
import type { Id } from '../../../../api/core/fields';
import { AppText } from '../../../../components/base/AppText';
import { Button, ButtonRow } from '../../../../components/controls/Button';
import { LoadableContent } from '../../../../components/page/LoadableContent';
import { EmptyState } from '../../../../components/page/PageState';
import { Screen } from '../../../../components/page/Screen';
import { ScreenHeader } from '../../../../components/page/ScreenHeader';
import { DetailSkeleton } from '../../../../components/page/Skeleton';
import { space } from '../../../../components/tokens';
import { useOneAtATime } from '../../../../hooks/useOneAtATime';
import { useScreenData } from '../../../../hooks/useScreenData';
import type { DialogOrigin } from '../../../../platform/alerts/dialogOrigin';
import type { ApplicationConfig, ApplicationRow } from '../applicationConfig';
import { ApplicationDetails } from './ApplicationDetails';

/**
 * Actions that open the form again after an application was rejected. Each returns whether the form can be shown now:
 * false if the user has cancelled, for example.
 */
export interface ReapplyActions<Record> {
  startOver: () => Promise<boolean>;
  edit: (record: Record, id: Id) => Promise<boolean>;
  /** Continues the user's draft, unless it belongs to another rejected application. */
  continueDraft?: (id: Id, origin: DialogOrigin) => Promise<boolean>;
}

interface Props<Record extends StoredApplication> {
  config: ApplicationConfig<Record, ApplicationRow>;
  id: Id;
  reapplyActions: ReapplyActions<Record>;
  onApply: () => void;
  onBack: () => void;
}

/** Shows one of the user's applications. If it was rejected, the user can correct it or start over. */
export function ApplicationDetailView<Record extends StoredApplication>({
  config,
  id,
  reapplyActions,
  onApply,
  onBack,
}: Props<Record>) {
  // oxlint-disable-next-line queries/complete -- the config never changes while the page is open
  const application = useScreenData(id, (applicationId) => config.detail(applicationId), { whenEmpty: null });
  return (
    <Screen stepBack={onBack} header={<ScreenHeader title="申请详情" onBack={onBack} />}>
      <LoadableContent screenData={application} skeleton={<DetailSkeleton />}>
        {(record) =>
          record ? (
            <ApplicationDetails config={config} id={id} record={record} onTransferred={() => void application.reload()}>
              {record.status === 'rejected' && <ReapplyButtons {...{ reapplyActions, record, id, onApply }} />}
            </ApplicationDetails>
          ) : (
            <EmptyState title="暂无详情" />
          )
        }
      </LoadableContent>
    </Screen>
  );
}

/** The buttons below a rejected application. The user is asked before a draft gets lost. */
function ReapplyButtons<Record extends StoredApplication>({
  reapplyActions: { startOver, edit, continueDraft },
  record,
  id,
  onApply,
}: Pick<Props<Record>, 'reapplyActions' | 'id' | 'onApply'> & { record: Record }) {
  const { busy, run } = useOneAtATime();
  const openFormAfter = (action: (origin: DialogOrigin) => Promise<boolean>) => () =>
    void run(async (origin) => {
      if (await action(origin)) onApply();
    });
  return (
    <View style={styles.buttons}>
      <AppText kind="small" color="textSoft" center>
        您的申请已被拒绝，请根据拒绝原因修改资料后重新提交
      </AppText>
      <ButtonRow>
        <Button kind="outline" label="重新填写" disabled={busy} onPress={openFormAfter(startOver)} />
        <Button label="编辑资料" disabled={busy} onPress={openFormAfter(() => edit(record, id))} />
      </ButtonRow>
      {continueDraft && (
        <Button
          kind="ink"
          label="从草稿继续"
          disabled={busy}
          onPress={openFormAfter((origin) => continueDraft(id, origin))}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({ buttons: { gap: space.m, paddingTop: space.s } });
