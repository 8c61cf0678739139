/*
 * Draws the customer service chat around the state and the `chat` object from `useServiceChat`.
 * The phase decides what is offered: quick questions and the button for an agent when idle, a way
 * to end the chat when queued or serving. Messages, media and the long-press menu are linked by
 * row keys held in local state. User actions go to `chat`, and their effects come back through the
 * hook as new rows or another phase.
 */
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { readNumber } from '../../api/core/fields';
import { AppText } from '../../components/base/AppText';
import { Button } from '../../components/controls/Button';
import { Chip, ChipRow } from '../../components/controls/Chip';
import { HeaderLink } from '../../components/controls/TextLink';
import { Illustration } from '../../components/drawings/Illustration';
import { PageScrollView } from '../../components/page/PageScrollView';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { SkeletonBlock } from '../../components/page/Skeleton';
import { space } from '../../components/tokens';
import { ConversationMediaViewer } from '../../domains/chat/ConversationMediaViewer';
import { createConfirmedDeleteAction, createCopyAction } from '../../domains/chat/menuActions';
import { MessageList, type MessageListHandle } from '../../domains/chat/MessageList';
import { MessageMenu, type MessageMenuState } from '../../domains/chat/MessageMenu';
import { NewMessagesButton } from '../../domains/chat/NewMessagesButton';
import { useNewMessageScrolling } from '../../domains/chat/useNewMessageScrolling';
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
import { ServiceMessageRow } from './ServiceMessageRow';

const WELCOME =
  '欢迎使用在线客服！您可以直接发送消息咨询，或点击下方常见问题快速了解。如需人工客服，请点击"联系人工"。';

/**
 * Built once outside the component, so every render passes the same object and key. It goes above
 * the real messages, while an empty chat shows the same text in the middle of the screen instead.
 */
const WELCOME_ROW = lineToRow({ key: 'welcome', by: 'system', text: WELCOME, at: 0 });

/** Customer service chat. The app answers automatically until the user asks for a human agent. */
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
  // Undefined means still loading, which the chips show as three grey blocks.
  const questions = useQuickQuestions();
  const list = useRef<MessageListHandle>(null);
  // The key of the row whose photo or video is open. The rating dialog also waits for this to be
  // undefined, so it doesn't appear over the media.
  const [openMediaKey, setOpenMediaKey] = useState<string>();
  const [menu, setMenu] = useState<MessageMenuState>();
  // There is only something to end in these two phases, so the header shows its link for them
  // alone.
  const hasSession = phase === 'queued' || phase === 'serving';
  const isScreenVisible = useIsScreenVisible();
  // `stopVoice` is returned as the cleanup and isn't called here. It runs when the screen is
  // hidden or closed, so a voice message doesn't go on playing elsewhere.
  useEffect(() => (isScreenVisible ? stopVoice : undefined), [isScreenVisible]);

  // The list isn't mounted while the welcome text is shown, so the ref can be null and the call
  // then does nothing.
  const scrollToEnd = () => list.current?.scrollToEnd();
  // Undefined for an empty chat, in which case the scrolling hook below gets undefined instead of
  // a message.
  const newestRow = rows.at(-1);
  // Receives whether the newest message is the user's own, and the text to announce for it. It
  // reports back when `NewMessagesButton` should be shown, and `onAtEndChange` tells it whether
  // the list is at its end.
  const news = useNewMessageScrolling(
    newestRow && { key: newestRow.key, isMe: newestRow.by === 'user', announcement: getReplyAbstract(newestRow.entry) },
    scrollToEnd,
  );

  const sendQuestion = (question: string) => {
    // Clear the input field, so that the next press on 发送 (send) doesn't send half-written text.
    chat.setDraft('');
    void chat.sendText(question);
  };

  // The chat area is either the centred welcome or the message list, depending on whether there
  // are rows. `staysOnScreen` is false only in the phase 'ended': rating the chat that has just
  // finished may leave the screen, while rating an earlier one from the idle screen doesn't. Users
  // who aren't signed in are sent to the login when they ask for an agent.
  return (
    <Screen
      scroll={false}
      header={
        <ScreenHeader
          title="客服中心"
          subtitle={getSubtitle({ phase, session })}
          isOnline={phase === 'serving'}
          right={hasSession && <EndButton chat={chat} isQueued={phase === 'queued'} />}
        />
      }
    >
      {rows.length === 0 ? (
        // While the keyboard is open, the welcome text may not fit above the questions.
        <PageScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.welcome}>
          {!isLoadingHistory && (
            <>
              <Illustration name="tea" />
              <AppText color="textSoft" center>
                {WELCOME}
              </AppText>
            </>
          )}
        </PageScrollView>
      ) : (
        <View style={styles.talk}>
          <MessageList
            ref={list}
            items={[WELCOME_ROW, ...rows]}
            keyOf={({ key }) => key}
            kindOf={({ by, entry }) => by + entry.type}
            renderItem={(row) => (
              <ServiceMessageRow
                row={row}
                isQueued={phase === 'queued'}
                onOpenMedia={() => setOpenMediaKey(row.key)}
                onResend={() => void chat.resend(row)}
                onLongPress={(position) =>
                  setMenu({
                    position,
                    key: row.key,
                    actions: [createCopyAction(row.entry), createConfirmedDeleteAction(() => chat.remove(row))],
                  })
                }
              />
            )}
            onNearStart={() => chat.loadOlder()}
            onAtEndChange={news.onAtEndChange}
          />
          {news.hasNewMessages && <NewMessagesButton onPress={news.scrollToNewest} />}
        </View>
      )}
      {phase === 'idle' && (
        <View style={styles.actions}>
          {showsQuickQuestions && (
            <>
              <AppText kind="title">常见问题</AppText>
              <ChipRow>
                {questions
                  ? questions.map((question) => (
                      <Chip key={question} label={question} onPress={() => sendQuestion(question)} />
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
              style={styles.agentButton}
              onPress={() => (isSignedIn ? void chat.requestAgent() : navigation.navigate('Login'))}
            />
          </View>
        </View>
      )}
      <ServiceInput chat={chat} phase={phase} onFocus={scrollToEnd} />
      <ConversationMediaViewer
        entries={rows.map(({ entry }) => entry)}
        openedKey={openMediaKey}
        unplayableMessage="无法播放该视频，请检查网络或文件后重试"
        onClose={() => setOpenMediaKey(undefined)}
      />
      <MessageMenu open={menu} onClose={() => setMenu(undefined)} />
      <RatingDialog
        visible={isRatingOpen && openMediaKey === undefined}
        chat={chat}
        session={session}
        staysOnScreen={phase !== 'ended'}
      />
    </Screen>
  );
}

/**
 * The queue position is counted from 0, so 1 is added for display: 0 shows as 第1位 and 4 as 第5位. A
 * position that is missing or unreadable counts as 0. The other phases have no subtitle.
 */
function getSubtitle({ phase, session }: Pick<ServiceChatState, 'phase' | 'session'>): string | undefined {
  if (phase === 'serving') return session?.staff_nickname || '人工客服';
  return phase === 'queued' ? `排队中(第${(readNumber(session?.queue_position) ?? 0) + 1}位)` : undefined;
}

const QUESTIONS_TIMEOUT_MS = 2000;

/**
 * Returns the server's common questions, or undefined while they are loading. If the server is slow or fails, returns
 * the app's own questions.
 */
function useQuickQuestions(): string[] | undefined {
  const [questions, setQuestions] = useState<string[]>();
  useEffect(() => {
    // The request can't be cancelled, so this flag keeps a late answer from setting state after
    // the screen has closed.
    let isMounted = true;
    // The timer doesn't end the request. If the answer takes 3 seconds, the app's own questions
    // appear after 2 and are replaced by the loaded ones after 3.
    const timeout = setTimeout(() => setQuestions(LOCAL_QUESTIONS), QUESTIONS_TIMEOUT_MS);
    void loadQuickQuestions().then((loaded) => {
      // Without this, the timer would overwrite questions that arrived in time.
      clearTimeout(timeout);
      if (isMounted) setQuestions(loaded);
    });
    return () => {
      clearTimeout(timeout);
      isMounted = false;
    };
  }, []);
  return questions;
}

/**
 * Ends the chat or leaves the queue after a confirmation. The link is disabled while `run` is
 * busy, which covers both the open question and the request, so a second press can't start another
 * round.
 */
function EndButton({ chat, isQueued }: { chat: ServiceChat; isQueued: boolean }) {
  const { busy, run } = useOneAtATime();
  const end = async (origin: DialogOrigin) => {
    const chatOrigin = { ...origin, actionName: '客服会话' };
    // Leaving the queue loses the user's place, while ending a chat leads to a rating, so each
    // case explains its own consequence.
    const question = isQueued
      ? '确定要退出排队吗？退出后可再次点击「联系人工」重新排队。'
      : '确定要结束当前会话吗？结束后您可以对客服进行评价。';
    if (!(await showConfirm(chatOrigin, '结束会话', question, { yes: '结束', no: '取消', isDestructive: true })))
      return;
    // The result is an error text, or empty if all went well. On success nothing is shown here,
    // since the screen follows the chat's phase.
    const failure = await chat.endSession();
    if (failure) showAlert(chatOrigin, '错误', failure);
  };
  return <HeaderLink accessibilityRole="button" label="结束" disabled={busy} onPress={() => void run(end)} />;
}

/**
 * `flexGrow` in `welcome` lets short content fill the height and be centred, while content taller
 * than the space can still scroll. `agentButton` takes up the width that the rating button leaves
 * free.
 */
const styles = StyleSheet.create({
  welcome: {
    flexGrow: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.xl,
    paddingHorizontal: space.xxxl,
  },
  actions: { gap: space.s, paddingHorizontal: space.l, paddingVertical: space.s },
  buttons: { flexDirection: 'row', gap: space.s },
  agentButton: { flex: 1, height: 40 },
  talk: { flex: 1 },
});
