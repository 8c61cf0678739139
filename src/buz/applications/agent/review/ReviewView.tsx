/*
 * Lists the applications of the signed-in user as cards, each with its state and a tap that opens
 * the details by id. Two requests run independently: the list decides what the page shows, while
 * the check only decides whether an empty page offers a button to apply. A slow or failed check
 * therefore doesn't hold back the list.
 */
import { StyleSheet, View } from 'react-native';

import { apiService } from '../../../../api/ApiService';
import { readRows, readText, type Id } from '../../../../api/core/fields';
import { AppText } from '../../../../components/base/AppText';
import { Touchable } from '../../../../components/base/Touchable';
import { Tag } from '../../../../components/controls/Badge';
import { Icon } from '../../../../components/icons/Icon';
import { Loaded } from '../../../../components/page/Loaded';
import { Empty } from '../../../../components/page/PageState';
import { Screen } from '../../../../components/page/Screen';
import { ScreenHeader } from '../../../../components/page/ScreenHeader';
import { colors, radius, space } from '../../../../components/tokens';
import { useScreenData } from '../../../../hooks/useScreenData';
import { formatDisplayDateTime } from '../../../../services/formats/displayDate';
import { reviewStateOf } from '../../common/reviewState';
import { FIRST_APPLICATIONS } from '../../common/sendApplication';
import { useApplyCheck } from '../agentDesk';

interface Props {
  onApply: () => void;
  onOpen: (id: Id) => void;
  onBack: () => void;
}

/** How the applications of whoever is signed in stand. */
export function ReviewView({ onApply, onOpen, onBack }: Props) {
  const check = useApplyCheck();
  // Asks for one fixed range of the list, set by FIRST_APPLICATIONS; this page has no paging of
  // its own.
  const applications = useScreenData(() => apiService.getAgentApplyList(FIRST_APPLICATIONS));
  // Compares with false on purpose. Until the check has data the value is undefined, and a plain
  // negation would turn that into permission and show the button too early.
  const mayApply = check.data?.hasPendingOrApproved === false;

  return (
    <Screen header={<ScreenHeader title="审核进度" onBack={onBack} />}>
      <Loaded of={applications}>
        {({ list }) =>
          readRows(list).length > 0 ? (
            readRows(list).map((row) => {
              // The label serves both the visible tag and the spoken description of the card, so
              // the two can't differ.
              const { label, tone } = reviewStateOf(row.status);
              // The subject's name comes first, and row.name is used if that reads as empty text.
              // The result is the card's title and the start of its accessibility label.
              const name = readText(row.subjectName) || readText(row.name);
              // The whole card is one touch target, so its label has to say the name, the state
              // and what a tap does. The "查看详情" text and the arrow inside are only visual and have
              // no handler.
              return (
                <Touchable
                  key={row.id}
                  accessibilityLabel={`${name}，${label}，查看详情`}
                  feel="background"
                  style={styles.card}
                  onPress={() => onOpen(row.id)}
                >
                  <View style={styles.head}>
                    <AppText kind="title" style={styles.fill}>
                      {name}
                    </AppText>
                    <Tag label={label} tone={tone} />
                  </View>
                  <AppText kind="small" color="textSoft">
                    {readText(row.applicationNumber)}
                  </AppText>
                  <View style={styles.head}>
                    <AppText kind="small" color="textSoft" style={styles.fill}>
                      {formatDisplayDateTime(row.applyDate)}
                    </AppText>
                    <AppText kind="small" strong color="accentText">
                      查看详情
                    </AppText>
                    <Icon name="xyoujiantou" size={16} color="accentText" />
                  </View>
                </Touchable>
              );
            })
          ) : (
            <Empty
              title="暂无审核记录"
              hint="您还没有提交过申请，请先申请成为代理商"
              action={mayApply ? { label: '去申请', onPress: onApply } : undefined}
            />
          )
        }
      </Loaded>
    </Screen>
  );
}

const styles = StyleSheet.create({
  card: { gap: space.xs, padding: space.l, borderRadius: radius.l, backgroundColor: colors.card },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
  fill: { flex: 1 },
});
