import type {
  ChatManager,
  SdkConversationListener,
  SdkListener,
  SdkMessageListener,
  SdkResult,
} from '../src/platform/chat/chatSdk.types';

/** Null for an operation that this version of the SDK lacks. */
type Answer = Partial<SdkResult> | undefined | null | (() => unknown);

/** A chat SDK that says yes to everything but what it is told to answer otherwise, and remembers what it was asked. */
export function fakeChatSdk(answers: Record<string, Answer> = {}) {
  const calls: { name: string; args: unknown[] }[] = [];
  const listeners = {
    sdk: {} as SdkListener,
    message: [] as SdkMessageListener[],
    conversation: [] as SdkConversationListener[],
  };

  const operation =
    (name: string) =>
    (...args: unknown[]) => {
      calls.push({ name, args });
      if (name === 'initSDK') listeners.sdk = args[2] as SdkListener;
      const answer = answers[name];
      if (typeof answer === 'function') return answer();
      if (name === 'addAdvancedMsgListener') return listeners.message.push(args[0] as SdkMessageListener);
      if (name === 'addConversationListener') return listeners.conversation.push(args[0] as SdkConversationListener);
      return Promise.resolve(name in answers ? answer : { code: 0, desc: '' });
    };
  const sdk: object = new Proxy(
    {},
    {
      get(_target, name: string) {
        if (/^get.*Manager$/.test(name)) return () => sdk;
        return answers[name] === null ? undefined : operation(name);
      },
    },
  );

  return {
    sdk: sdk as ChatManager,
    answers,
    listeners,
    calls,
    asked: (name: string) => calls.filter((call) => call.name === name),
  };
}
