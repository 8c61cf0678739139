/*
 * Runs the certification screen: it loads the progress, picks what to show and connects the four
 * tabs. The hooks for exam, practice and contract are called here and not in the tabs, because
 * only the chosen tab is rendered and their state must outlive a change of tabs. When a step is
 * completed, its callback marks it here and reloads the progress; passing the exam also leads to
 * the signing tab. Users who were certified when the progress first arrived see their contract
 * without tabs.
 */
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
import { useAssessmentProgress, type AssessmentProgress, type AssessmentStep } from './assessmentProgress';
import { ExamTab } from './ExamTab';
import { PracticeTab } from './PracticeTab';
import { SignedContract, SignTab } from './SignTab';
import { StudyTab } from './StudyTab';
import { useAgreementData, useContractSigning } from './useContract';
import { useExam } from './useExam';
import { usePractice } from './usePractice';

/**
 * The keys serve as values of the tab state and of the initialTab parameter. Because as const
 * keeps them literal, TabKey consists of exactly these four.
 */
const ASSESSMENT_TABS = [
  { key: 'study', label: '题目', icon: 'xjiaoyupeixun' },
  { key: 'practice', label: '练习', icon: 'xa-kaoshilianxi' },
  { key: 'exam', label: '考试', icon: 'xceshi' },
  { key: 'sign', label: '签约', icon: 'xqianyue' },
] as const satisfies { key: string; label: string; icon: IconName }[];

type TabKey = (typeof ASSESSMENT_TABS)[number]['key'];

/**
 * An unknown or missing tab falls back to practice: 'exam' gives 'exam', but 'foo' gives
 * 'practice'.
 */
const parseInitialTab = (tab?: string): TabKey => ASSESSMENT_TABS.find(({ key }) => key === tab)?.key ?? 'practice';

/** Certification of talents (达人): they study the questions, practise, pass the exam and sign a contract. */
export function DarenAssessment() {
  const { initialTab } = useParams('DarenAssessment');
  // The parameter is read once, on the first render. Afterwards only the user's presses and the
  // callbacks below change the tab.
  const [tab, setTab] = useState(() => parseInitialTab(initialTab));
  // Kept here because StudyTab is unmounted on a change of tabs. It reports its index through
  // onLeave and gets it back as startIndex.
  const [lastReadIndex, setLastReadIndex] = useState(0);
  const serverProgress = useAssessmentProgress();
  /** Steps that the user has completed on this screen. They count at once, before the progress is loaded again. */
  const [completedHere, setCompletedHere] = useState<Partial<AssessmentProgress>>({});
  // Undefined until the progress has arrived. Setting it during rendering makes React render again
  // at once, before anything is shown, and the test for undefined keeps this from repeating.
  const [wasCertified, setWasCertified] = useState<boolean>();
  // Remember only the first value. If the user signs the contract on this screen, the tabs stay until the screen is
  // opened again.
  if (wasCertified === undefined && serverProgress.data) setWasCertified(serverProgress.data.certified);
  // Steps are only ever added, so a reload that fails or still brings the old progress can't undo
  // one.
  const markCompleted = (step: AssessmentStep) => {
    setCompletedHere((old) => ({ ...old, [step]: true }));
    void serverProgress.reload();
  };

  const exam = useExam(() => {
    markCompleted('examPassed');
    setTab('sign');
  });
  // Starting to practise clears the last exam result, which the exam and signing tabs would
  // otherwise still receive.
  const practice = usePractice({ onStart: exam.clearResult, onCompleted: () => markCompleted('practiceCompleted') });
  const contract = useContractSigning(() => markCompleted('contractSigned'));
  useAgreementData();
  // One true entry is enough: [false, true] turns the confirmation on, [false, false] leaves it
  // off.
  useConfirmBeforeLeaving(exam.answered.includes(true), exam.confirmLeaving);

  // Don't show tabs while the progress is loading if a link has opened the contract (`sign`). Such links are for
  // certified talents, who see no tabs, so the tabs would disappear again.
  const hasTabs = serverProgress.data ? !wasCertified : initialTab !== 'sign' && !serverProgress.isSignedOut;
  // A link to the contract gets the title of the record even before the progress is known. If the
  // user turns out not to be certified and picks another tab, the title changes.
  const title = wasCertified || (initialTab === 'sign' && tab === 'sign') ? '签约记录' : '达人考核认证';
  const header = (
    <View style={styles.header}>
      <ScreenHeader transparent title={title} />
      {hasTabs && <TabBar chosen={tab} onChoose={setTab} />}
    </View>
  );

  if (wasCertified) return <SignedContract header={header} />;
  // Only missing progress leads here. The tabs can already be pressed while it loads, and the
  // choice takes effect once it has arrived.
  if (!serverProgress.data) {
    return (
      <Screen background="card" header={header}>
        {serverProgress.isSignedOut ? (
          <SignedOutState />
        ) : serverProgress.failure ? (
          <ErrorState message={serverProgress.failure} onRetry={() => void serverProgress.reload()} />
        ) : (
          <ArticleSkeleton />
        )}
      </Screen>
    );
  }
  // The steps completed here are spread last and win: if the server still says false for
  // practiceCompleted and completedHere says true, the result is true.
  const progress = { ...serverProgress.data, ...completedHere };
  switch (tab) {
    case 'study':
      return <StudyTab header={header} startIndex={lastReadIndex} onLeave={setLastReadIndex} />;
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
  // Very narrow screens drop the icons, which leaves the width of each tab to its label.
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
