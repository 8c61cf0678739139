/*
 * Renders a talent exam as one of three pages, picked anew on each render from the `Exam` object:
 * a paper list while there are no questions, one question at a time during the first round, or all
 * wrong questions together while correcting. None of these components keeps an answer or a
 * position itself. Taps call methods of `exam`, and the changed object then decides which page
 * comes next. Only the paper list is loaded here. The same header stands above all three pages and
 * shows the last score, with a link to signing after a pass.
 */
import { StyleSheet, View } from 'react-native';

import { apiService } from '../../../api/ApiService';
import type { TalentAssessmentPaper } from '../../../api/base/talentAssessment';
import { readFlag, readRows } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { Touchable } from '../../../components/base/Touchable';
import { Button, ButtonRow } from '../../../components/controls/Button';
import { TextLink } from '../../../components/controls/TextLink';
import { Icon } from '../../../components/icons/Icon';
import { LoadableContent } from '../../../components/page/LoadableContent';
import { EmptyState } from '../../../components/page/PageState';
import { Screen } from '../../../components/page/Screen';
import { BlocksSkeleton } from '../../../components/page/Skeleton';
import { colors, radius, space } from '../../../components/tokens';
import { useScreenData } from '../../../hooks/useScreenData';
import { AnswerOptions } from './AnswerOptions';
import { QuestionProgress } from './QuestionProgress';
import { joinLetters } from './questions';
import { StatusBanner } from './StatusBanner';
import { TabIntro } from './TabIntro';
import type { Exam, ExamResult } from './useExam';

interface Props {
  header: React.ReactNode;
  /**
   * Held by the caller, so the answers and the position don't depend on which page is mounted
   * here.
   */
  exam: Exam;
  /**
   * Called from the link in ExamHeader, which is shown only when the last result is a pass.
   */
  onSign: () => void;
}

/** The user chooses an exam paper, answers it, and corrects wrong answers until the server reports a pass. */
export function ExamTab(props: Props) {
  const { exam } = props;
  // No questions means that no exam is under way. This check has to come first, because
  // QuestionPage relies on at least one question.
  if (exam.questions.length === 0) return <PaperSelection {...props} />;
  return exam.isCorrecting ? <CorrectionPage {...props} /> : <QuestionPage {...props} />;
}

/**
 * Without a result only the intro is shown. The score is displayed as it comes: 8 correct of 10
 * with `passed` false reads 答对 8/10 题 · 未通过 and has no link. Whether that is a pass is read from
 * `passed`, never worked out from the two numbers.
 */
const ExamHeader = ({ result, onSign }: { result?: ExamResult; onSign: () => void }) => (
  <>
    <TabIntro
      title="达人考试"
      text="未通过后将仅展示错题清单，正确题不再显示；你需要根据提示手动重新选择答案后再次提交。"
    />
    {result && (
      <View style={styles.result}>
        <AppText kind="small" color="textSoft">
          上轮成绩
        </AppText>
        <AppText strong>
          答对 {result.correct}/{result.total} 题 · {result.passed ? '已通过' : '未通过'}
        </AppText>
        {result.passed && <TextLink label="已通过，去签约 →" onPress={onSign} />}
      </View>
    )}
  </>
);

/**
 * Turns the id into a string, because it serves as a React key and is compared with
 * `exam.paperId`, which is converted in the same way. The ids 7 and '7' therefore mean the same
 * paper.
 */
const keyOf = ({ id }: TalentAssessmentPaper) => String(id);

/**
 * Lets the user pick a paper and start. A tap on a row only stores the paper's id through
 * `exam.choosePaper`. The exam begins with the button in the footer.
 */
function PaperSelection({ header, exam, onSign }: Props) {
  const paperData = useScreenData(() => apiService.getTalentAssessmentPapers());
  // `data` can still be absent on the first renders, so the list is read with `?.`. The code below
  // needs an array in that case too.
  const papers = readRows(paperData.data?.list);
  // The chosen paper may be missing from a reloaded list. Select the first paper then.
  const chosen = papers.find((paper) => keyOf(paper) === String(exam.paperId)) ?? papers[0];
  // `start` receives `chosen` and not `exam.paperId`, so the preselected first paper can be
  // started without a tap on it. Example: with paperId 5 and a list of papers 3 and 8, `chosen` is
  // paper 3, its row is checked, and the button starts paper 3. An empty list leaves `chosen`
  // undefined, which disables the button.
  return (
    <Screen
      background="card"
      header={header}
      footer={
        <>
          <Button label="开始考试" busy={exam.busy} disabled={!chosen} onPress={() => void exam.start(chosen)} />
          <TextLink
            label="刷新试卷列表"
            color="textSoft"
            disabled={exam.busy}
            style={styles.link}
            onPress={() => void paperData.reload()}
          />
        </>
      }
    >
      <ExamHeader result={exam.result} onSign={onSign} />
      <LoadableContent screenData={paperData} skeleton={<BlocksSkeleton gap={space.s} heights={[24, 72, 72]} />}>
        {() =>
          papers.length === 0 ? (
            <EmptyState title="暂无可用试卷" hint="暂无可用试卷，请联系管理员配置。" />
          ) : (
            <View style={styles.choice}>
              <AppText strong>选择试卷</AppText>
              <View accessibilityRole="radiogroup" aria-label="选择试卷" style={styles.papers}>
                {papers.map((paper) => (
                  <Touchable
                    key={keyOf(paper)}
                    accessibilityRole="radio"
                    accessibilityLabel={paper.name}
                    aria-checked={paper === chosen}
                    disabled={exam.busy}
                    pressEffect="lit"
                    style={[styles.paper, paper === chosen && styles.chosen]}
                    onPress={() => exam.choosePaper(paper.id)}
                  >
                    <View style={styles.words}>
                      <AppText strong>{paper.name}</AppText>
                      <AppText kind="small" color="textSoft">
                        {paper.question_count}题 / 对{paper.pass_correct_count}题及格
                      </AppText>
                    </View>
                    {paper === chosen && <Icon name="check" size={22} strokeWidth={2} />}
                  </Touchable>
                ))}
              </View>
            </View>
          )
        }
      </LoadableContent>
    </Screen>
  );
}

/**
 * Gives an empty string when `passNeed` is missing or 0, so callers can append the result without
 * a check. With 8 it gives ' · 至少答对 8 题及格', where the leading dot separates it from the text
 * before it.
 */
const getPassHint = ({ passNeed }: Exam) => (passNeed ? ` · 至少答对 ${passNeed} 题及格` : '');

/**
 * Shared by the question page and the correction page. It is disabled while the exam is busy, like
 * the buttons above it, so that an exam can't be abandoned in the middle of a submission.
 */
const GiveUpLink = ({ exam }: { exam: Exam }) => (
  <TextLink
    label="放弃本次考试"
    color="textSoft"
    disabled={exam.busy}
    style={styles.link}
    onPress={() => void exam.abandon()}
  />
);

/**
 * Shows one question of the first round. The back and next buttons only ask `exam.goTo` for
 * another index, and the submit button takes the place of the next button on the last question.
 */
function QuestionPage({ header, exam, onSign }: Props) {
  const { questions, index, busy } = exam;
  // An index outside the list falls back to the first question. The `!` holds because ExamTab
  // shows this page only when `questions` isn't empty.
  const question = questions[index] ?? questions[0]!;
  // With 10 questions, index 8 still offers 下一题 and moves to 9, while index 9 offers 交卷. Because
  // of `>=`, an index past the end also counts as the last, so the next button never asks for a
  // question beyond the list.
  const isLast = index >= questions.length - 1;
  return (
    <Screen
      background="card"
      header={header}
      footer={
        <>
          <ButtonRow>
            <Button kind="outline" label="上一题" disabled={index === 0 || busy} onPress={() => exam.goTo(index - 1)} />
            {isLast ? (
              <Button label="交卷" busy={busy} onPress={() => void exam.submit()} />
            ) : (
              <Button label="下一题" disabled={busy} onPress={() => exam.goTo(index + 1)} />
            )}
          </ButtonRow>
          <GiveUpLink exam={exam} />
        </>
      }
    >
      <ExamHeader result={exam.result} onSign={onSign} />
      <QuestionProgress prefix="第" suffix="题" index={index} answered={exam.answered} note={getPassHint(exam)} />
      <View>
        <AppText kind="heading">{question.title}</AppText>
        {readFlag(question.multi_select) && (
          <AppText kind="small" strong color="accentText">
            本题为多选题，须全部选对才算答对
          </AppText>
        )}
      </View>
      <AnswerOptions
        question={question}
        chosen={exam.getChosenLetters(question)}
        disabled={busy}
        onChoose={(letter) => exam.choose(question, letter)}
      />
    </Screen>
  );
}

/**
 * Shows the wrong questions as cards on one page and sends them with a single submit. The count in
 * the title and the number on each card refer to `exam.questions`, so they are positions in this
 * list and not in the whole paper.
 */
function CorrectionPage({ header, exam, onSign }: Props) {
  return (
    <Screen
      header={header}
      footer={
        <>
          <Button label="提交纠错" busy={exam.busy} onPress={() => void exam.submit()} />
          <GiveUpLink exam={exam} />
        </>
      }
    >
      <ExamHeader result={exam.result} onSign={onSign} />
      <View>
        <AppText kind="title">
          错题清单 {exam.questions.length} 题{getPassHint(exam)}
        </AppText>
        <AppText kind="small" color="textSoft">
          请根据正确答案手动重新选择，全部完成后一次提交纠错
        </AppText>
      </View>
      {exam.questions.map((question, index) => {
        // An empty list means that no correct answer is known for this question. The banner with
        // the answer is then left out.
        const correctLetters = exam.getCorrectLetters(question);
        const chosenLetters = exam.getChosenLetters(question);
        // The wrong letters are those chosen but not correct: with A and C correct and A and B
        // chosen, only B is marked. Without a known answer this filter would mark every chosen
        // letter as wrong, so an empty list is passed instead.
        return (
          <Card key={String(question.id)} style={styles.wrong}>
            <AppText kind="small" color="textSoft">
              错题 {index + 1}
              {readFlag(question.multi_select) ? ' · 多选' : ''}
            </AppText>
            <AppText kind="title">{question.title}</AppText>
            {correctLetters.length > 0 && (
              <StatusBanner kind="danger" text={`正确答案：${joinLetters(correctLetters)}`} />
            )}
            <AnswerOptions
              question={question}
              chosen={chosenLetters}
              wrongLetters={
                correctLetters.length > 0 ? chosenLetters.filter((letter) => !correctLetters.includes(letter)) : []
              }
              disabled={exam.busy}
              onChoose={(letter) => exam.choose(question, letter)}
            />
          </Card>
        );
      })}
    </Screen>
  );
}

/**
 * `chosen` is laid over `paper` in a style array, where later entries win. It therefore needs to
 * hold only the background that differs.
 */
const styles = StyleSheet.create({
  link: { minHeight: 44, alignSelf: 'center' },
  result: { padding: space.l, paddingVertical: space.m, borderRadius: radius.m, backgroundColor: colors.ticket },
  choice: { gap: space.s },
  papers: { gap: space.s },
  paper: {
    minHeight: 64,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    paddingVertical: space.s,
    paddingHorizontal: space.l,
    borderRadius: radius.m,
    backgroundColor: colors.background,
  },
  chosen: { backgroundColor: colors.lit },
  words: { flex: 1 },
  wrong: { gap: space.m },
});
