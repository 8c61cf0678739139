/*
 * Shows the whole question bank as a read-only list and remembers where the user stopped reading.
 * The position makes a round trip: scrolling updates a ref, unmounting reports it through
 * `onLeave`, and the next visit gets it back as `startIndex` and scrolls there once the questions
 * are loaded.
 */
import { useEffect, useEffectEvent, useRef } from 'react';
import { StyleSheet, View } from 'react-native';

import { apiService } from '../../../api/ApiService';
import type { TalentAssessmentQuestion } from '../../../api/base/talentAssessment';
import { readFlag } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { Button } from '../../../components/controls/Button';
import { PagedListView, type PagedListViewRef } from '../../../components/lists/PagedListView';
import { EmptyState } from '../../../components/page/PageState';
import { Screen } from '../../../components/page/Screen';
import { space } from '../../../components/tokens';
import { usePagedList } from '../../../hooks/usePagedList';
import { AnswerOptions } from './AnswerOptions';
import { getQuestionId, joinLetters, normalizeOptLetters } from './questions';
import { TabIntro } from './TabIntro';

interface Props {
  header: React.ReactNode;
  /** The question that the user read last. The list returns to it after a visit to another tab. */
  startIndex: number;
  /**
   * Called on unmount with the index of the first visible question, counted from 0.
   */
  onLeave: (question: number) => void;
}

/** Lists all questions with their answers, so that the user can learn them before the exam. */
export function StudyTab({ header, startIndex, onLeave }: Props) {
  const list = useRef<PagedListViewRef<TalentAssessmentQuestion>>(null);
  // Starts at `startIndex`, so leaving before the list has loaded reports the old position and not
  // 0. A ref is enough, because nothing on the screen depends on this value.
  const firstVisibleIndex = useRef(startIndex);
  // The server sends all questions in one response.
  const questions = usePagedList(() => apiService.getTalentAssessmentPracticeQuestions(), {
    keyOf: getQuestionId,
    pageSize: Infinity,
  });
  const isLoaded = questions.phase === 'ready';
  // As an effect event, this reads the current `startIndex` without being a dependency. A new
  // value of the prop alone therefore doesn't move the list under the user's finger.
  const scrollToStart = useEffectEvent(() => {
    // Index 0 is skipped, because scrolling to the first question would move the list header out
    // of view.
    if (startIndex > 0) void list.current?.scrollToIndex({ index: startIndex, animated: false });
  });
  // Waits for the questions, since there is no row to scroll to before that.
  useEffect(() => {
    if (isLoaded) scrollToStart();
  }, [isLoaded]);
  const reportIndex = useEffectEvent(() => onLeave(firstVisibleIndex.current));
  // The empty dependency list makes the cleanup run on unmount only. The effect event still calls
  // the latest `onLeave`: a user who stops at index 12 and changes the tab causes `onLeave(12)`.
  useEffect(() => () => reportIndex(), []);
  return (
    <Screen scroll={false} header={header}>
      <PagedListView
        ref={list}
        onScroll={() => {
          // Scroll events before loading are ignored. They would replace the remembered position
          // with that of an empty list.
          if (isLoaded) firstVisibleIndex.current = list.current?.getFirstVisibleIndex() ?? 0;
        }}
        list={questions}
        keyOf={getQuestionId}
        empty={<EmptyState title="暂无题目" hint="暂无题目，请稍后再试或联系管理员。" />}
        ListHeaderComponent={
          <View style={styles.head}>
            <TabIntro
              title="题目"
              text="以下为当前题库中的全部题目与参考答案，便于平时查阅。正式考试为随机抽题，实际试卷可能与下方列表不完全一致。"
            />
            {questions.items.length > 0 && (
              <Button
                kind="outline"
                size="small"
                icon="refresh"
                label="刷新列表"
                busy={questions.refreshing}
                style={styles.refresh}
                onPress={questions.refresh}
              />
            )}
          </View>
        }
        renderItem={({ item, index }) => <Question question={item} number={index + 1} />}
      />
    </Screen>
  );
}

/**
 * AnswerOptions gets neither a selection nor `onChoose`, so the options only display the correct
 * answer.
 */
function Question({ question, number }: { question: TalentAssessmentQuestion; number: number }) {
  // If no answer is configured, the joined letters are empty and the last line shows （未配置）
  // instead.
  const correctLetters = normalizeOptLetters(question.correct_letters);
  return (
    <Card style={styles.question}>
      <AppText kind="small" color="textSoft">
        第 {number} 题{readFlag(question.multi_select) ? ' · 多选' : ''}
      </AppText>
      <AppText kind="title">{question.title}</AppText>
      <AnswerOptions question={question} correctLetters={correctLetters} />
      <AppText kind="small" color="textSoft">
        参考答案：{joinLetters(correctLetters) || '（未配置）'}
      </AppText>
    </Card>
  );
}

const styles = StyleSheet.create({
  head: { gap: space.m, paddingBottom: space.l },
  refresh: { alignSelf: 'flex-start' },
  question: { gap: space.m },
});
