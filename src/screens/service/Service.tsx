import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { readNumber } from '../../api/core/fields';
import { AppText } from '../../components/base/AppText';
import { Button } from '../../components/controls/Button';
import { Chip, ChipRow } from '../../components/controls/Chip';
import { HeadLink } from '../../components/controls/TextLink';
import { Drawing } from '../../components/drawings/Drawing';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { SkeletonBlock } from '../../components/page/Skeleton';
import { space } from '../../components/tokens';
import { copying, deleting } from '../../domains/chat/commonActions';
import { MessageList, type MessageListHandle } from '../../domains/chat/MessageList';
import { MessageMenu, type OpenMenu } from '../../domains/chat/MessageMenu';
import { NewsButton } from '../../domains/chat/NewsButton';
import { TalkMedia } from '../../domains/chat/TalkMedia';
import { useNews } from '../../domains/chat/useNews';
import { useOneAtATime } from '../../hooks/useOneAtATime';
import type { DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlert, showConfirm } from '../../platform/alerts/dialogs';
import { stopVoice } from '../../platform/media/sound';
import { getReplyAbstract } from '../../services/chat/replyData';
import { loadQuickQuestions, LOCAL_QUESTIONS } from '../../services/customerService/answers';
import type { ServiceTalk, ShownTalk } from '../../services/customerService/ServiceTalk';
import { rowOfLine } from '../../services/customerService/transcript';
import { useServiceTalk } from '../../services/customerService/useServiceTalk';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { useIsScreenVisible } from '../../services/navigation/useIsScreenVisible';
import { RatingDialog } from './RatingDialog';
import { ServiceInput } from './ServiceInput';
import { ServiceRow } from './ServiceRow';

const WELCOME =
  '欢迎使用在线客服！您可以直接发送消息咨询，或点击下方常见问题快速了解。如需人工客服，请点击"联系人工"。';

const WELCOME_ROW = rowOfLine({ key: 'welcome', by: 'system', text: WELCOME, at: 0 });

/** Answers at once, and a person for whoever asks for one. */
export function Service() {
  const navigation = useAppNavigation();
  const { talk, isSignedIn, phase, session, isStarting, isRating, canRate, offersQuestions, isRecalling, rows } =
    useServiceTalk();
  const questions = useQuickQuestions();
  const list = useRef<MessageListHandle>(null);
  const [viewing, setViewing] = useState<string>();
  const [menu, setMenu] = useState<OpenMenu>();
  const isTalking = phase === 'queued' || phase === 'serving';
  const isScreenVisible = useIsScreenVisible();
  useEffect(() => (isScreenVisible ? stopVoice : undefined), [isScreenVisible]);

  const scrollToEnd = () => list.current?.scrollToEnd();
  const newest = rows.at(-1);
  const news = useNews(
    newest && { key: newest.key, isMe: newest.by === 'user', heard: getReplyAbstract(newest.entry) },
    scrollToEnd,
  );

  const askAtOnce = (question: string) => {
    // What was half written is not sent with the next press.
    talk.changeDraft('');
    void talk.write(question);
  };

  return (
    <Screen
      scroll={false}
      header={
        <ScreenHeader
          title="客服中心"
          note={noteOf({ phase, session })}
          present={phase === 'serving'}
          right={isTalking && <EndButton talk={talk} isQueued={phase === 'queued'} />}
        />
      }
    >
      {rows.length === 0 ? (
        <View style={styles.welcome}>
          {!isRecalling && (
            <>
              <Drawing scene="tea" />
              <AppText color="textSoft" center>
                {WELCOME}
              </AppText>
            </>
          )}
        </View>
      ) : (
        <View style={styles.talk}>
          <MessageList
            ref={list}
            items={[WELCOME_ROW, ...rows]}
            keyOf={({ key }) => key}
            kindOf={({ by, entry }) => by + entry.type}
            renderItem={(row) => (
              <ServiceRow
                row={row}
                onOpenMedium={() => setViewing(row.key)}
                onResend={() => talk.resend(row)}
                onHold={(at) =>
                  setMenu({ at, key: row.key, actions: [copying(row.entry), deleting(() => talk.remove(row))] })
                }
              />
            )}
            onNearStart={() => talk.loadOlder()}
            onAtEnd={news.onAtEnd}
          />
          {news.isWaiting && <NewsButton onPress={news.show} />}
        </View>
      )}
      {phase === 'idle' && (
        <View style={styles.ways}>
          {offersQuestions && (
            <>
              <AppText kind="title">常见问题</AppText>
              <ChipRow>
                {questions
                  ? questions.map((question) => (
                      <Chip key={question} label={question} onPress={() => askAtOnce(question)} />
                    ))
                  : [112, 96, 144].map((width) => (
                      <SkeletonBlock key={width} onGround width={width} height={32} corner={16} />
                    ))}
              </ChipRow>
            </>
          )}
          <View style={styles.buttons}>
            {canRate && <Button kind="outline" size="medium" label="评价本次服务" onPress={talk.openRating} />}
            <Button
              kind="outline"
              size="medium"
              icon="xkefu"
              label={isStarting ? '连接中...' : '联系人工客服'}
              disabled={isStarting}
              style={styles.person}
              onPress={() => (isSignedIn ? void talk.start() : navigation.navigate('Login'))}
            />
          </View>
        </View>
      )}
      <ServiceInput talk={talk} phase={phase} onFocus={scrollToEnd} />
      <TalkMedia
        entries={rows.map(({ entry }) => entry)}
        viewing={viewing}
        unplayable="无法播放该视频，请检查网络或文件后重试"
        onClose={() => setViewing(undefined)}
      />
      <MessageMenu open={menu} onClose={() => setMenu(undefined)} />
      <RatingDialog
        visible={isRating && viewing === undefined}
        talk={talk}
        session={session}
        staysAfter={phase !== 'ended'}
      />
    </Screen>
  );
}

function noteOf({ phase, session }: Pick<ShownTalk, 'phase' | 'session'>): string | undefined {
  if (phase === 'serving') return session?.staff_nickname || '人工客服';
  return phase === 'queued' ? `排队中(第${(readNumber(session?.queue_position) ?? 0) + 1}位)` : undefined;
}

const PATIENCE_MS = 2000;

/** Those of the platform; the app's own where these don't come, and for as long as they are slow. */
function useQuickQuestions(): string[] | undefined {
  const [questions, setQuestions] = useState<string[]>();
  useEffect(() => {
    let isWanted = true;
    const patience = setTimeout(() => setQuestions(LOCAL_QUESTIONS), PATIENCE_MS);
    void loadQuickQuestions().then((loaded) => {
      clearTimeout(patience);
      if (isWanted) setQuestions(loaded);
    });
    return () => {
      clearTimeout(patience);
      isWanted = false;
    };
  }, []);
  return questions;
}

function EndButton({ talk, isQueued }: { talk: ServiceTalk; isQueued: boolean }) {
  const { busy, run } = useOneAtATime();
  const end = async (origin: DialogOrigin) => {
    const talked = { ...origin, actionName: '客服会话' };
    const question = isQueued
      ? '确定要退出排队吗？退出后可再次点击「联系人工」重新排队。'
      : '确定要结束当前会话吗？结束后您可以对客服进行评价。';
    if (!(await showConfirm(talked, '结束会话', question, { yes: '结束', no: '取消', isDestructive: true }))) return;
    const failure = await talk.end();
    if (failure) showAlert(talked, '错误', failure);
  };
  return <HeadLink accessibilityRole="button" label="结束" disabled={busy} onPress={() => void run(end)} />;
}

const styles = StyleSheet.create({
  welcome: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: space.xl, paddingHorizontal: space.xxxl },
  ways: { gap: space.s, paddingHorizontal: space.l, paddingVertical: space.s },
  buttons: { flexDirection: 'row', gap: space.s },
  person: { flex: 1, height: 40 },
  talk: { flex: 1 },
});
