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
import { Options } from './Options';
import { idOf, inWords, normalizeOptLetters } from './questions';
import { TabHead } from './TabHead';

interface Props {
  header: React.ReactNode;
  /** The question that was read last: people find it again after a look at another tab. */
  startAt: number;
  onLeave: (question: number) => void;
}

/** All questions with their answers, to be read before the exam. */
export function StudyTab({ header, startAt, onLeave }: Props) {
  const list = useRef<PagedListViewRef<TalentAssessmentQuestion>>(null);
  const inSight = useRef(startAt);
  // The platform sends the whole bank at once.
  const bank = usePagedList(() => apiService.getTalentAssessmentPracticeQuestions(), {
    keyOf: idOf,
    pageSize: Infinity,
  });
  const isThere = bank.phase === 'ready';
  const goOn = useEffectEvent(() => {
    if (startAt > 0) void list.current?.scrollToIndex({ index: startAt, animated: false });
  });
  useEffect(() => {
    if (isThere) goOn();
  }, [isThere]);
  const leave = useEffectEvent(() => onLeave(inSight.current));
  useEffect(() => () => leave(), []);
  return (
    <Screen scroll={false} header={header}>
      <PagedListView
        ref={list}
        onScroll={() => {
          if (isThere) inSight.current = list.current?.getFirstVisibleIndex() ?? 0;
        }}
        list={bank}
        keyOf={idOf}
        empty={<EmptyState title="暂无题目" hint="暂无题目，请稍后再试或联系管理员。" />}
        ListHeaderComponent={
          <View style={styles.head}>
            <TabHead
              title="题目"
              text="以下为当前题库中的全部题目与参考答案，便于平时查阅。正式考试为随机抽题，实际试卷可能与下方列表不完全一致。"
            />
            {bank.items.length > 0 && (
              <Button
                kind="outline"
                size="small"
                icon="refresh"
                label="刷新列表"
                busy={bank.refreshing}
                style={styles.refresh}
                onPress={bank.refresh}
              />
            )}
          </View>
        }
        renderItem={({ item, index }) => <Question question={item} number={index + 1} />}
      />
    </Screen>
  );
}

function Question({ question, number }: { question: TalentAssessmentQuestion; number: number }) {
  const right = normalizeOptLetters(question.correct_letters);
  return (
    <Card style={styles.question}>
      <AppText kind="small" color="textSoft">
        第 {number} 题{readFlag(question.multi_select) ? ' · 多选' : ''}
      </AppText>
      <AppText kind="title">{question.title}</AppText>
      <Options question={question} right={right} />
      <AppText kind="small" color="textSoft">
        参考答案：{inWords(right) || '（未配置）'}
      </AppText>
    </Card>
  );
}

const styles = StyleSheet.create({
  head: { gap: space.m, paddingBottom: space.l },
  refresh: { alignSelf: 'flex-start' },
  question: { gap: space.m },
});
