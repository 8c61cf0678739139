/*
 * Draws a chat in which the typed text goes from the form to `send` and comes back as a bubble
 * when the message list of `useSimulatedAssistant` changes. That list also decides what stands
 * around the bubbles: quick questions while it holds only the greeting, and a button to the
 * `Service` page while a reply is its last entry. The phone button in the header takes a path of
 * its own, from the contact info over a confirmation to a `tel:` link.
 */
import { useRef } from 'react';
import { StyleSheet, View, type ScrollViewInstance } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Button } from '../../components/controls/Button';
import { Chip } from '../../components/controls/Chip';
import { IconButton } from '../../components/controls/IconButton';
import { Icon } from '../../components/icons/Icon';
import { PageScrollView } from '../../components/page/PageScrollView';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { colors, radius, space } from '../../components/tokens';
import { fetchContactInfo } from '../../domains/account/contactInfo';
import { MessageField } from '../../domains/chat/MessageField';
import { useForm } from '../../hooks/useForm';
import { createDialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlert, showConfirm } from '../../platform/alerts/dialogs';
import { openLink } from '../../platform/otherApps/links';
import { keepFocusProps } from '../../platform/view/keepFocus';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { useSimulatedAssistant, type AssistantMessage } from './useSimulatedAssistant';

/**
 * Pressing one of these only fills the input field, so the user can still add details before
 * sending. The texts are also the React keys of the chips, so no two may be the same.
 */
const QUICK_QUESTIONS = ['如何提现？', '订单问题', '账户问题', '商品问题', '活动问题'];

/** A chat with automatic replies, and ways to reach the customer service. */
export function CustomerService() {
  const navigation = useAppNavigation();
  const { messages, send } = useSimulatedAssistant();
  /** Keeps unsent text for the next visit, as chats usually do. The user isn't asked whether to keep it. */
  const { values, change } = useForm({ kind: 'assistant', recordId: 'own' }, { text: '' });
  const { text } = values;
  const setText = (text: string) => change({ text });
  // Needed to scroll to the newest message. This happens in `onContentSizeChange`, when the new
  // bubble already has its height. Directly after `send` the list would still end at the previous
  // message.
  const list = useRef<ScrollViewInstance>(null);
  // Decides whether there is anything to send, and is what gets sent: " 退款 " goes out as "退款", and
  // three spaces count as nothing. The field itself keeps the untrimmed `text`, otherwise a space
  // typed after a word would vanish at once.
  const written = text.trim();

  const handleSendMessage = () => {
    // The button is disabled for blank text, but `onSend` of the message field calls this function
    // too, so the check is needed here as well.
    if (!written) return;
    send(written);
    // The form keeps unsent text, so without this the message just sent would still stand in the
    // field and come back as a draft.
    setText('');
  };

  return (
    <Screen
      scroll={false}
      header={
        <ScreenHeader
          title="客服小助手"
          right={<IconButton name="phone" label="拨打客服电话" onPress={() => void callCustomerService()} />}
        />
      }
      footer={
        <View style={styles.writing}>
          <View style={styles.row}>
            <MessageField
              maxLength={500}
              placeholder="输入您的问题..."
              value={text}
              onChangeText={setText}
              onSend={handleSendMessage}
            />
            <View {...keepFocusProps}>
              <Button size="medium" kind="ink" label="发送" disabled={!written} onPress={handleSendMessage} />
            </View>
          </View>
          <AppText kind="caption" color="textFaint" center>
            客服工作时间：9:00-18:00
          </AppText>
        </View>
      }
    >
      <PageScrollView
        ref={list}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={styles.talk}
        onContentSizeChange={() => list.current?.scrollToEnd({ animated: true })}
      >
        {messages.length === 1 && (
          <View style={styles.quick}>
            <AppText kind="title">常见问题</AppText>
            <View style={styles.chips}>
              {QUICK_QUESTIONS.map((question) => (
                <Chip key={question} label={question} onPress={() => setText(question)} />
              ))}
            </View>
          </View>
        )}
        {messages.map((message, index) => (
          <MessageBubble
            key={message.id}
            message={message}
            isFirstOfSender={messages[index - 1]?.type !== message.type}
          />
        ))}
        {messages.length > 1 && messages.at(-1)!.type === 'service' && (
          <Button
            size="medium"
            kind="ink"
            icon="xkefu"
            label="联系人工客服"
            style={styles.person}
            onPress={() => navigation.navigate('Service')}
          />
        )}
      </PageScrollView>
    </Screen>
  );
}

/**
 * The number is fetched before the dialog opens, because the question shows it. Both dialogs share
 * the origin that is created before the first wait.
 */
async function callCustomerService(): Promise<void> {
  const origin = { ...createDialogOrigin(), actionName: '联系客服' };
  const { phone } = await fetchContactInfo('buz');
  // Cancelling ends here without a further message. The alert below is only for a link that
  // couldn't be opened.
  if (!(await showConfirm(origin, '联系客服', `客服电话：${phone}`, { yes: '拨打', no: '取消' }))) return;
  if (!(await openLink(`tel:${phone}`))) showAlert(origin, '提示', '拨打客服电话功能待实现');
}

function MessageBubble({
  message: { type, content, time },
  isFirstOfSender,
}: {
  message: AssistantMessage;
  /**
   * Whether the previous message is from the other side. For service, user, user this gives true,
   * true, false. The very first message has no predecessor, so its type is compared with undefined
   * and it counts as first too.
   */
  isFirstOfSender: boolean;
}) {
  const isOwn = type === 'user';
  return (
    <View style={[styles.message, isOwn && styles.own]}>
      <View style={[styles.face, !isFirstOfSender && styles.hidden]}>
        <Icon name={isOwn ? 'xwode' : 'xkefu'} size={20} color="ink" />
      </View>
      <View style={[styles.bubble, isOwn && styles.ownBubble]}>
        <AppText isLongText kind="lead">
          {content}
        </AppText>
        <AppText kind="caption" color="textSoft">
          {time}
        </AppText>
      </View>
    </View>
  );
}

/**
 * A hidden face is transparent but keeps its 40 points of width, so that later bubbles of the same
 * sender line up with the first. The corner with the small radius of 6 is the upper one next to
 * the face: left for the service, right for the user. That is why `ownBubble` also has to set the
 * left one back to 18.
 */
const styles = StyleSheet.create({
  talk: { gap: space.m, padding: space.l },
  quick: { gap: space.s, marginBottom: space.s },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  message: { flexDirection: 'row', alignItems: 'flex-start', gap: space.s },
  own: { flexDirection: 'row-reverse' },
  face: {
    width: 40,
    height: 40,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.full,
    backgroundColor: colors.lit,
  },
  hidden: { opacity: 0 },
  bubble: {
    flexShrink: 1,
    maxWidth: '76%',
    paddingVertical: space.m,
    paddingHorizontal: space.l,
    borderRadius: 18,
    borderTopLeftRadius: 6,
    backgroundColor: colors.card,
  },
  ownBubble: { borderTopLeftRadius: 18, borderTopRightRadius: 6, backgroundColor: colors.ownBubble },
  person: { alignSelf: 'center' },
  writing: { gap: space.xs },
  row: { flexDirection: 'row', alignItems: 'flex-end', gap: space.s },
});
