import { ScrollView, StyleSheet, View } from 'react-native';

import type { KeptApplication } from '../../../api/account/corporateTransfer';
import { apiService } from '../../../api/ApiService';
import type { ApiResult } from '../../../api/core/ApiResult';
import type { Id } from '../../../api/core/fields';
import { Sheet } from '../../../components/layers/Sheet';
import { Loaded } from '../../../components/page/Loaded';
import { colors, space } from '../../../components/tokens';
import { useScreenData } from '../../../hooks/useScreenData';
import { recordSections as agentSections } from '../agent/review/recordSections';
import { ApplicationOverview } from '../common/ApplicationOverview';
import { ApplicationSections, type Section } from '../common/Facts';
import { recordSections as merchantSections } from '../merchant/review/recordSections';
import type { Kind } from './applicationItems';

export interface Opened {
  kind: Kind;
  id: Id;
}

interface Props {
  opened?: Opened;
  onClose: () => void;
}

/** Everything that one application says. */
export const RecordSheet = ({ opened, onClose }: Props) => (
  <Sheet tall visible={opened !== undefined} title="申请详情" onClose={onClose}>
    {opened && <Application {...opened} />}
  </Sheet>
);

interface Shown {
  overview: KeptApplication;
  sections: Section[];
}

/** Some records name what happened as the lists do. */
const overviewOf = (id: Id, record: KeptApplication): KeptApplication => {
  const { applyDate, reviewDate, reason } = record as { applyDate?: string; reviewDate?: string; reason?: string };
  return {
    id,
    ...record,
    created_at: record.created_at || applyDate,
    reviewed_at: record.reviewed_at || reviewDate,
    reject_reason: record.reject_reason || reason,
  };
};

async function loadApplication({ kind, id }: Opened): Promise<ApiResult<Shown>> {
  if (kind === 'agent') {
    const { data, ...answer } = await apiService.getAgentApplyDetail(id);
    return { ...answer, data: data && { overview: overviewOf(id, data), sections: agentSections(data) } };
  }
  const { data, ...answer } = await apiService.getMerchantApplyDetail(id);
  return { ...answer, data: data && { overview: overviewOf(id, data), sections: merchantSections(data) } };
}

function Application({ kind, id }: Opened) {
  const application = useScreenData({ kind, id }, loadApplication);
  return (
    <ScrollView style={styles.page} contentContainerStyle={styles.content}>
      <Loaded of={application}>
        {({ overview, sections }) => (
          <View style={styles.cards}>
            <ApplicationOverview application={overview} letters={kind === 'agent' ? 'LMRAG' : 'MA'} />
            <ApplicationSections sections={sections} />
          </View>
        )}
      </Loaded>
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  page: { backgroundColor: colors.background },
  content: { flexGrow: 1, padding: space.l },
  cards: { gap: space.m },
});
