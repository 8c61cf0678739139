import type {
  ChatManager,
  SdkConversationListener,
  SdkListener,
  SdkMessageListener,
  SdkResult,
} from '../src/platform/chat/chatSdk.types';

/** The result of a call. Null if this version of the SDK lacks the function. */
type FakeResult = Partial<SdkResult> | undefined | null | (() => unknown);

/** Creates a chat SDK that records all calls. Each call succeeds, unless `results` contains another result for it. */
export function createFakeChatSdk(results: Record<string, FakeResult> = {}) {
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
      const result = results[name];
      if (typeof result === 'function') return result();
      if (name === 'addAdvancedMsgListener') return listeners.message.push(args[0] as SdkMessageListener);
      if (name === 'addConversationListener') return listeners.conversation.push(args[0] as SdkConversationListener);
      return Promise.resolve(name in results ? result : { code: 0, desc: '' });
    };
  const sdk: object = new Proxy(
    {},
    {
      get(_target, name: string) {
        if (/^get.*Manager$/.test(name)) return () => sdk;
        return results[name] === null ? undefined : operation(name);
      },
    },
  );

  return {
    sdk: sdk as ChatManager,
    results,
    listeners,
    calls,
    getCalls: (name: string) => calls.filter((call) => call.name === name),
  };
}
