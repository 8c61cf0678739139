import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { readNumber } from '../../api/core/fields';
import { AppText } from '../../components/base/AppText';
import { Button } from '../../components/controls/Button';
import { Chip, ChipRow } from '../../components/controls/Chip';
import { HeaderLink } from '../../components/controls/TextLink';
import { Illustration } from '../../components/drawings/Illustration';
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
import type { ServiceChat, ServiceChatState } from '../../services/customerService/ServiceChat';
import { lineToRow } from '../../services/customerService/transcript';
import { useServiceChat } from '../../services/customerService/useServiceChat';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { useIsScreenVisible } from '../../services/navigation/useIsScreenVisible';
import { RatingDialog } from './RatingDialog';
import { ServiceInput } from './ServiceInput';
import { ServiceRow } from './ServiceRow';

const WELCOME =
  '欢迎使用在线客服！您可以直接发送消息咨询，或点击下方常见问题快速了解。如需人工客服，请点击"联系人工"。';

const WELCOME_ROW = lineToRow({ key: 'welcome', by: 'system', text: WELCOME, at: 0 });

/** Answers at once, and a person for whoever asks for one. */
export function Service() {
  const navigation = useAppNavigation();
  const {
    chat,
    isSignedIn,
    phase,
    session,
    isStarting,
    isRatingOpen,
    canRate,
    showsQuickQuestions,
    isLoadingHistory,
    rows,
  } = useServiceChat();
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
    chat.setDraft('');
    void chat.sendText(question);
  };

  return (
    <Screen
      scroll={false}
      header={
        <ScreenHeader
          title="客服中心"
          subtitle={noteOf({ phase, session })}
          isOnline={phase === 'serving'}
          right={isTalking && <EndButton talk={chat} isQueued={phase === 'queued'} />}
        />
      }
    >
      {rows.length === 0 ? (
        <View style={styles.welcome}>
          {!isLoadingHistory && (
            <>
              <Illustration name="tea" />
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
                onResend={() => chat.resend(row)}
                onHold={(at) =>
                  setMenu({ at, key: row.key, actions: [copying(row.entry), deleting(() => chat.remove(row))] })
                }
              />
            )}
            onNearStart={() => chat.loadOlder()}
            onAtEnd={news.onAtEnd}
          />
          {news.isWaiting && <NewsButton onPress={news.show} />}
        </View>
      )}
      {phase === 'idle' && (
        <View style={styles.ways}>
          {showsQuickQuestions && (
            <>
              <AppText kind="title">常见问题</AppText>
              <ChipRow>
                {questions
                  ? questions.map((question) => (
                      <Chip key={question} label={question} onPress={() => askAtOnce(question)} />
                    ))
                  : [112, 96, 144].map((width) => (
                      <SkeletonBlock key={width} onPage width={width} height={32} borderRadius={16} />
                    ))}
              </ChipRow>
            </>
          )}
          <View style={styles.buttons}>
            {canRate && <Button kind="outline" size="medium" label="评价本次服务" onPress={chat.openRating} />}
            <Button
              kind="outline"
              size="medium"
              icon="xkefu"
              label={isStarting ? '连接中...' : '联系人工客服'}
              disabled={isStarting}
              style={styles.person}
              onPress={() => (isSignedIn ? void chat.requestAgent() : navigation.navigate('Login'))}
            />
          </View>
        </View>
      )}
      <ServiceInput talk={chat} phase={phase} onFocus={scrollToEnd} />
      <TalkMedia
        entries={rows.map(({ entry }) => entry)}
        viewing={viewing}
        unplayable="无法播放该视频，请检查网络或文件后重试"
        onClose={() => setViewing(undefined)}
      />
      <MessageMenu open={menu} onClose={() => setMenu(undefined)} />
      <RatingDialog
        visible={isRatingOpen && viewing === undefined}
        talk={chat}
        session={session}
        staysAfter={phase !== 'ended'}
      />
    </Screen>
  );
}

function noteOf({ phase, session }: Pick<ServiceChatState, 'phase' | 'session'>): string | undefined {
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

function EndButton({ talk, isQueued }: { talk: ServiceChat; isQueued: boolean }) {
  const { busy, run } = useOneAtATime();
  const end = async (origin: DialogOrigin) => {
    const talked = { ...origin, actionName: '客服会话' };
    const question = isQueued
      ? '确定要退出排队吗？退出后可再次点击「联系人工」重新排队。'
      : '确定要结束当前会话吗？结束后您可以对客服进行评价。';
    if (!(await showConfirm(talked, '结束会话', question, { yes: '结束', no: '取消', isDestructive: true }))) return;
    const failure = await talk.endSession();
    if (failure) showAlert(talked, '错误', failure);
  };
  return <HeaderLink accessibilityRole="button" label="结束" disabled={busy} onPress={() => void run(end)} />;
}

const styles = StyleSheet.create({
  welcome: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: space.xl, paddingHorizontal: space.xxxl },
  ways: { gap: space.s, paddingHorizontal: space.l, paddingVertical: space.s },
  buttons: { flexDirection: 'row', gap: space.s },
  person: { flex: 1, height: 40 },
  talk: { flex: 1 },
});
