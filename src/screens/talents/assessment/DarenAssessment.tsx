import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Touchable } from '../../../components/base/Touchable';
import { Icon } from '../../../components/icons/Icon';
import type { IconName } from '../../../components/icons/iconShapes';
import { ErrorState, SignedOutState } from '../../../components/page/PageState';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { ArticleSkeleton } from '../../../components/page/Skeleton';
import { colors, MIN_TOUCH_SIZE, radius, space } from '../../../components/tokens';
import { useScreenSize } from '../../../hooks/useScreenSize';
import { useConfirmBeforeLeaving } from '../../../services/navigation/useConfirmBeforeLeaving';
import { useParams } from '../../../services/navigation/useParams';
import { ExamTab } from './ExamTab';
import { PracticeTab } from './PracticeTab';
import { SignedContract, SignTab } from './SignTab';
import { useStanding, type Standing, type Step } from './standing';
import { StudyTab } from './StudyTab';
import { useAgreementText, useContract } from './useContract';
import { useExam } from './useExam';
import { usePractice } from './usePractice';

const ASSESSMENT_TABS = [
  { key: 'study', label: '题目', icon: 'xjiaoyupeixun' },
  { key: 'practice', label: '练习', icon: 'xa-kaoshilianxi' },
  { key: 'exam', label: '考试', icon: 'xceshi' },
  { key: 'sign', label: '签约', icon: 'xqianyue' },
] as const satisfies { key: string; label: string; icon: IconName }[];

type TabKey = (typeof ASSESSMENT_TABS)[number]['key'];

const parseInitialTab = (tab?: string): TabKey => ASSESSMENT_TABS.find(({ key }) => key === tab)?.key ?? 'practice';

/** How talents become certified ones: they learn, practise, pass the exam and sign. */
export function DarenAssessment() {
  const { initialTab } = useParams('DarenAssessment');
  const [tab, setTab] = useState(() => parseInitialTab(initialTab));
  const [lastRead, setLastRead] = useState(0);
  const standing = useStanding();
  /** What was reached here counts at once; the platform only confirms it. */
  const [reached, setReached] = useState<Partial<Standing>>({});
  const [certified, setCertified] = useState<boolean>();
  // Who signs here stays on the tabs until the page is opened again.
  if (certified === undefined && standing.data) setCertified(standing.data.certified);
  const reach = (step: Step) => {
    setReached((old) => ({ ...old, [step]: true }));
    void standing.reload();
  };

  const exam = useExam(() => {
    reach('examPassed');
    setTab('sign');
  });
  const practice = usePractice({ onStart: exam.forgetResult, onCompleted: () => reach('practiceCompleted') });
  const contract = useContract(() => reach('contractSigned'));
  useAgreementText();
  useConfirmBeforeLeaving(exam.answered.includes(true), exam.mayLeave);

  // Only certified ones are led to what they signed: they have no tabs, which would come and go.
  const hasTabs = standing.data ? !certified : initialTab !== 'sign' && !standing.isSignedOut;
  const title = certified || (initialTab === 'sign' && tab === 'sign') ? '签约记录' : '达人考核认证';
  const header = (
    <View style={styles.header}>
      <ScreenHeader transparent title={title} />
      {hasTabs && <TabBar chosen={tab} onChoose={setTab} />}
    </View>
  );

  if (certified) return <SignedContract header={header} />;
  if (!standing.data) {
    return (
      <Screen background="card" header={header}>
        {standing.isSignedOut ? (
          <SignedOutState />
        ) : standing.failure ? (
          <ErrorState message={standing.failure} onRetry={() => void standing.reload()} />
        ) : (
          <ArticleSkeleton />
        )}
      </Screen>
    );
  }
  const progress = { ...standing.data, ...reached };
  switch (tab) {
    case 'study':
      return <StudyTab header={header} startAt={lastRead} onLeave={setLastRead} />;
    case 'practice':
      return (
        <PracticeTab
          header={header}
          practice={practice}
          completed={progress.practiceCompleted}
          onExam={() => setTab('exam')}
        />
      );
    case 'exam':
      return <ExamTab header={header} exam={exam} onSign={() => setTab('sign')} />;
    case 'sign':
      return <SignTab header={header} progress={progress} result={exam.result} contract={contract} />;
  }
}

function TabBar({ chosen, onChoose }: { chosen: TabKey; onChoose: (tab: TabKey) => void }) {
  const { isVeryNarrow } = useScreenSize();
  return (
    <View accessibilityRole="tablist" style={styles.tabs}>
      {ASSESSMENT_TABS.map(({ key, label, icon }) => {
        const isChosen = key === chosen;
        const color = isChosen ? 'success' : 'textSoft';
        return (
          <Touchable
            key={key}
            accessibilityRole="tab"
            accessibilityLabel={label}
            aria-selected={isChosen}
            style={[styles.tab, isChosen && styles.chosen]}
            onPress={() => onChoose(key)}
          >
            {!isVeryNarrow && <Icon name={icon} size={18} color={color} strokeWidth={isChosen ? 2 : undefined} />}
            <AppText kind="small" strong={isChosen} color={color}>
              {label}
            </AppText>
          </Touchable>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  header: { backgroundColor: colors.card },
  tabs: {
    flexDirection: 'row',
    gap: space.xs,
    paddingHorizontal: space.l,
    paddingTop: space.xs,
    paddingBottom: space.s,
  },
  tab: {
    flex: 1,
    height: MIN_TOUCH_SIZE,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    borderRadius: radius.m,
  },
  chosen: { backgroundColor: colors.successSoft },
});
