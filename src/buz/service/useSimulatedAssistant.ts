/*
 * Keeps the chat's messages in state and the timers of pending replies in a ref. `send` adds the
 * user's message at once and starts a timer that adds the reply.
 */
import { useEffect, useRef, useState } from 'react';

export interface AssistantMessage {
  id: string;
  type: 'user' | 'service';
  content: string;
  /** Such as "09:05". */
  time: string;
}

const REPLY_MS = 1000;
const REPLY = '收到您的消息，客服正在为您处理，请稍候...';

const createMessage = (type: AssistantMessage['type'], content: string, count: number): AssistantMessage => ({
  id: String(count),
  type,
  content,
  time: new Date().toLocaleTimeString('zh-CN', { hour: '2-digit', minute: '2-digit', hour12: false }),
});

/** A simulated chat: each message gets the same reply after a second. Nothing is sent to the server. */
export function useSimulatedAssistant() {
  const [messages, setMessages] = useState(() => [
    createMessage('service', '您好，我是客服小助手，有什么可以帮您的吗？', 1),
  ]);
  const replies = useRef(new Set<ReturnType<typeof setTimeout>>());
  useEffect(() => {
    // Leaving the page cancels replies that are still due. Clearing a timer that has already run
    // does nothing, so finished ones can stay in the set.
    const waiting = replies.current;
    return () => waiting.forEach(clearTimeout);
  }, []);

  // Uses the list as it is when the message is added, so a late reply doesn't overwrite newer
  // messages. Nothing is removed, so length plus one is a new id.
  const add = (type: AssistantMessage['type'], content: string) =>
    setMessages((before) => [...before, createMessage(type, content, before.length + 1)]);

  return {
    messages,
    send: (content: string) => {
      add('user', content);
      replies.current.add(setTimeout(() => add('service', REPLY), REPLY_MS));
    },
  };
}
