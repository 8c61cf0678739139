/*
 * Loads one application by its id and shows it as cards, with ways back into the form below them
 * if it was rejected. The record flows from the desk through useScreenData into RecordCards, and a
 * reported transfer reloads it so that the cards show its new state. The buttons run one of the
 * ways first and call onApply once that way has resolved to true.
 */
import { StyleSheet, View } from 'react-native';

import type { KeptApplication } from '../../../../api/account/corporateTransfer';
import type { Id } from '../../../../api/core/fields';
import { AppText } from '../../../../components/base/AppText';
import { Button, ButtonRow } from '../../../../components/controls/Button';
import { LoadedContent } from '../../../../components/page/LoadedContent';
import { EmptyState } from '../../../../components/page/PageState';
import { Screen } from '../../../../components/page/Screen';
import { ScreenHeader } from '../../../../components/page/ScreenHeader';
import { DetailSkeleton } from '../../../../components/page/Skeleton';
import { space } from '../../../../components/tokens';
import { useOneAtATime } from '../../../../hooks/useOneAtATime';
import { useScreenData } from '../../../../hooks/useScreenData';
import type { DialogOrigin } from '../../../../platform/alerts/dialogOrigin';
import type { ApplicationDesk, ApplicationRow } from '../applicationDesk';
import { RecordCards } from './RecordCards';

/** Ways from a refused application back into the form. Each tells whether it has led there. */
export interface WaysBack<Record> {
  startOver: () => Promise<boolean>;
  /**
   * Gets the loaded record as well as its id, so it can fill the form without fetching the
   * application again.
   */
  edit: (record: Record, id: Id) => Promise<boolean>;
  /** With what people have changed since. */
  continueDraft?: (id: Id, origin: DialogOrigin) => Promise<boolean>;
}

interface Props<Record extends KeptApplication> {
  desk: ApplicationDesk<Record, ApplicationRow>;
  id: Id;
  ways: WaysBack<Record>;
  /**
   * Called after a way has succeeded, so whatever that way prepares is finished by then.
   */
  onApply: () => void;
  onBack: () => void;
}

/** One application of whoever is signed in. */
export function DetailView<Record extends KeptApplication>({ desk, id, ways, onApply, onBack }: Props<Record>) {
  // oxlint-disable-next-line queries/complete -- a page keeps its desk
  const application = useScreenData(id, (wanted) => desk.detail(wanted), { whenEmpty: null });
  // A record of null, which is also the value set for an empty answer, leads to the empty state
  // instead of the cards. The ways back are passed as children, which RecordCards puts after all
  // sections.
  return (
    <Screen stepBack={onBack} header={<ScreenHeader title="申请详情" onBack={onBack} />}>
      <LoadedContent screenData={application} skeleton={<DetailSkeleton />}>
        {(record) =>
          record ? (
            <RecordCards desk={desk} id={id} record={record} onTransferred={() => void application.reload()}>
              {record.status === 'rejected' && <BackToForm {...{ ways, record, id, onApply }} />}
            </RecordCards>
          ) : (
            <EmptyState title="暂无详情" />
          )
        }
      </LoadedContent>
    </Screen>
  );
}

/** What was refused can be mended, or begun anew. No draft is lost by it unasked. */
function BackToForm<Record extends KeptApplication>({
  ways: { startOver, edit, continueDraft },
  record,
  id,
  onApply,
}: Pick<Props<Record>, 'ways' | 'id' | 'onApply'> & { record: Record }) {
  // One busy flag serves all the buttons: while one way is running, the others are disabled too,
  // so two of them can't prepare the form at once.
  const { busy, run } = useOneAtATime();
  // Makes a press handler out of a way. The origin that run provides is passed on for ways that
  // ask something in a dialog; startOver and edit take none and ignore it.
  const enter = (way: (origin: DialogOrigin) => Promise<boolean>) => () =>
    void run(async (origin) => {
      // If continueDraft resolves to false, for example, onApply isn't called and the page stays
      // as it is.
      if (await way(origin)) onApply();
    });
  return (
    <View style={styles.ways}>
      <AppText kind="small" color="textSoft" center>
        您的申请已被拒绝，请根据拒绝原因修改资料后重新提交
      </AppText>
      <ButtonRow>
        <Button kind="outline" label="重新填写" disabled={busy} onPress={enter(startOver)} />
        <Button label="编辑资料" disabled={busy} onPress={enter(() => edit(record, id))} />
      </ButtonRow>
      {continueDraft && (
        <Button kind="ink" label="从草稿继续" disabled={busy} onPress={enter((origin) => continueDraft(id, origin))} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({ ways: { gap: space.m, paddingTop: space.s } });
