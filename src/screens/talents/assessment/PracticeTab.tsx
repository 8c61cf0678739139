/*
 * Renders a practice run, whose state and actions all come from `practice`. Without a question it
 * shows a start page. With one, the user first chooses letters, then reveals the answer, and only
 * then gets the button that moves on. The same button ends the run on the last question. Whether
 * an answer is right is decided here, by comparing letters.
 */
import { StyleSheet, View } from 'react-native';

import { readFlag } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { Button, ButtonRow } from '../../../components/controls/Button';
import { TextLink } from '../../../components/controls/TextLink';
import { Illustration } from '../../../components/drawings/Illustration';
import { useDoubleTapGuard } from '../../../components/layers/DoubleTapShield';
import { Screen } from '../../../components/page/Screen';
import { space } from '../../../components/tokens';
import { AnswerOptions } from './AnswerOptions';
import { QuestionProgress } from './QuestionProgress';
import { joinLetters, lettersEqual, normalizeOptLetters, type OptionLetter } from './questions';
import { StatusBanner } from './StatusBanner';
import { TabIntro } from './TabIntro';
import type { Practice } from './usePractice';

interface Props {
  header: React.ReactNode;
  practice: Practice;
  /**
   * Only changes texts and adds a banner. A user who has completed the practice can still start it
   * again.
   */
  completed: boolean;
  onExam: () => void;
}

/** Asks one question at a time, and shows the correct answer after each. */
export function PracticeTab({ header, practice, completed, onExam }: Props) {
  const { question, answer, index, isLast, busy } = practice;
  // `chosen` is still needed after the reveal, because AnswerFeedback compares it with the correct
  // letters.
  const { chosen, revealed } = answer;
  // Going back doesn't change this number: the user may tap 上一题 (previous question) several times quickly.
  useDoubleTapGuard(practice.answered.filter(Boolean).length);
  // Stands in the footer of both pages below, so the user can leave for the exam at any point of
  // the practice.
  const examLink = (
    <TextLink label={completed ? '练习已完成，去考试 →' : '去正式考试 →'} style={styles.link} onPress={onExam} />
  );
  // This early return has to stay below the hook above, since React needs the same hooks to run on
  // every render.
  if (!question) {
    return (
      <Screen
        background="card"
        header={header}
        footer={
          <>
            <Button label={completed ? '再次练习' : '开始练习'} busy={busy} onPress={() => void practice.start()} />
            {examLink}
          </>
        }
      >
        <TabIntro
          title="达人练习"
          text="逐题作答后点「提交答案」可查看对错与正确答案；最后一题点「完成练习」会记录练习进度。正式考试可随时在「考试」页参加，建议先练习熟悉题型。"
        />
        {completed && <StatusBanner kind="success" text="您已完成练习，可切换到「考试」参加正式考核。" />}
        <View style={styles.drawing}>
          <Illustration name="tea" width={240} />
        </View>
      </Screen>
    );
  }

  // Normalized first, so that the letters can be compared with `chosen`. The list is empty for a
  // question without a configured answer.
  const correctLetters = normalizeOptLetters(question.correct_letters);
  // Marks appear only after the reveal and only with a known answer. All chosen letters are then
  // passed as `wrongLetters`, unfiltered: with A correct and A and B chosen, A is in both lists,
  // and AnswerOptions settles which mark it gets. The reveal also removes `onChoose`, so the
  // answer can't be changed afterwards.
  const hasKnownAnswer = revealed && correctLetters.length > 0;
  return (
    <Screen
      background="card"
      header={header}
      footer={
        <>
          <ButtonRow>
            <Button kind="outline" label="上一题" disabled={index === 0 || busy} onPress={practice.back} />
            {revealed ? (
              <Button label={isLast ? '完成练习' : '下一题'} busy={busy} onPress={practice.next} />
            ) : (
              <Button label="提交答案" onPress={practice.reveal} />
            )}
          </ButtonRow>
          {examLink}
        </>
      }
    >
      <QuestionProgress prefix="练习" index={index} answered={practice.answered} />
      <View>
        <AppText kind="heading">{question.title}</AppText>
        {readFlag(question.multi_select) && (
          <AppText kind="small" strong color="accentText">
            本题为多选题，可勾选多个选项
          </AppText>
        )}
      </View>
      {revealed && <AnswerFeedback chosen={chosen} correctLetters={correctLetters} />}
      <AnswerOptions
        question={question}
        chosen={revealed ? [] : chosen}
        correctLetters={hasKnownAnswer ? correctLetters : []}
        wrongLetters={hasKnownAnswer ? chosen : []}
        onChoose={revealed ? undefined : practice.choose}
      />
    </Screen>
  );
}

/**
 * The check for a missing answer has to come first. Otherwise a question without a configured
 * answer would be graded like any other.
 */
function AnswerFeedback({ chosen, correctLetters }: { chosen: OptionLetter[]; correctLetters: OptionLetter[] }) {
  if (correctLetters.length === 0) return <StatusBanner kind="warning" text="本题未配置标准答案，无法自动判分。" />;
  // The whole selection has to match. With A and C correct, choosing only A counts as wrong, and
  // the banner then lists both letters.
  if (lettersEqual(chosen, correctLetters)) return <StatusBanner kind="success" text="回答正确" />;
  return <StatusBanner kind="danger" text={`回答错误 · 正确答案：${joinLetters(correctLetters)}`} />;
}

/**
 * `drawing` grows into the height that the texts leave free and centres the picture there.
 */
const styles = StyleSheet.create({
  link: { minHeight: 44, alignSelf: 'center' },
  drawing: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', paddingVertical: space.l },
});
