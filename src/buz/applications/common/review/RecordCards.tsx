import { StyleSheet, View } from 'react-native';

import type { KeptApplication } from '../../../../api/account/corporateTransfer';
import type { Id } from '../../../../api/core/fields';
import { AppText } from '../../../../components/base/AppText';
import { Card } from '../../../../components/base/Card';
import { space } from '../../../../components/tokens';
import type { ApplicationDesk, ApplicationRow } from '../applicationDesk';
import { ApplicationOverview } from '../ApplicationOverview';
import { ApplicationSections } from '../Facts';
import { CorporateTransferVerifyPanel } from '../transfer/CorporateTransferVerifyPanel';

interface Props<Record extends KeptApplication> {
  desk: ApplicationDesk<Record, ApplicationRow>;
  id: Id;
  record: Record;
  /** The transfer that proves a company's account was made; left out where nobody makes it. */
  onTransferred?: () => void;
  /** After all that it says. */
  children?: React.ReactNode;
}

/** An application as the platform keeps it: how it stands, and everything in it. */
export const RecordCards = <Record extends KeptApplication>({
  desk,
  id,
  record,
  onTransferred,
  children,
}: Props<Record>) => (
  <View style={styles.cards}>
    <ApplicationOverview application={{ id, ...record }} letters={desk.letters} />
    {record.corporate_transfer_verify && onTransferred && (
      <Card style={styles.transfer}>
        <AppText kind="title">对公打款验证</AppText>
        <CorporateTransferVerifyPanel
          bizType={desk.kind}
          applicationId={id}
          payload={record.corporate_transfer_verify}
          onSubmitted={onTransferred}
        />
      </Card>
    )}
    <ApplicationSections sections={desk.sectionsOf(record)} />
    {children}
  </View>
);

const styles = StyleSheet.create({ cards: { gap: space.m }, transfer: { gap: space.l } });
