import { StyleSheet, View } from 'react-native';

import type { StoredApplication } from '../../../../api/account/corporateTransfer';
import type { Id } from '../../../../api/core/fields';
import { AppText } from '../../../../components/base/AppText';
import { Card } from '../../../../components/base/Card';
import { space } from '../../../../components/tokens';
import type { ApplicationConfig, ApplicationRow } from '../applicationConfig';
import { ApplicationStatusCard } from '../ApplicationStatusCard';
import { ApplicationSections } from '../Facts';
import { CorporateTransferVerifyPanel } from '../transfer/CorporateTransferVerifyPanel';

interface Props<Record extends StoredApplication> {
  config: ApplicationConfig<Record, ApplicationRow>;
  id: Id;
  record: Record;
  /**
   * Called when the user has reported the transfer that verifies a company account. Leave it out to hide the transfer.
   */
  onTransferred?: () => void;
  /** Shown below the sections. */
  children?: React.ReactNode;
}

/**
 * Shows an application as it is stored on the server: its status, all its data, and the transfer that verifies a
 * company account.
 */
export const ApplicationDetails = <Record extends StoredApplication>({
  config,
  id,
  record,
  onTransferred,
  children,
}: Props<Record>) => (
  <View style={styles.cards}>
    <ApplicationStatusCard application={{ id, ...record }} numberPrefix={config.numberPrefix} />
    {record.corporate_transfer_verify && onTransferred && (
      <Card style={styles.transfer}>
        <AppText kind="title">对公打款验证</AppText>
        <CorporateTransferVerifyPanel
          bizType={config.kind}
          applicationId={id}
          payload={record.corporate_transfer_verify}
          onSubmitted={onTransferred}
        />
      </Card>
    )}
    <ApplicationSections sections={config.getSections(record)} />
    {children}
  </View>
);

const styles = StyleSheet.create({ cards: { gap: space.m }, transfer: { gap: space.l } });
