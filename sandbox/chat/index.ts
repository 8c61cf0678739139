import { randomUUID } from 'node:crypto';
import { setTimeout as wait } from 'node:timers/promises';
import { WebSocketServer, type WebSocket } from 'ws';

import { CODE, type SdkResult } from '../../src/platform/chat/chatSdk.types';
import type { CallFrame, Login, OutgoingMessage } from '../../src/platform/chat/socket/protocol';
import { signedIn, type Platform } from '../core/Platform';
import { notFound, ok, refuse } from '../core/replies';
import { storedFile } from '../core/storedFile';
import { Chat, text } from './Chat';
import type { Client } from './Clients';
import { operationsOf } from './operations';

export { demonstration } from './demonstration';

/**
 * The chat service's WebSocket, its files and its signatures. Its calls stand in the request log as
 * "CHAT /chat/sendMessage", and `platform.faked` answers them under the same name, with a `body` of `code` and `desc`.
 */
export function endpoints(platform: Platform): void {
  const chat = platform.of(Chat);
  const sockets = new WebSocketServer({ noServer: true });
  platform.onClose(() => {
    for (const socket of sockets.clients) socket.terminate();
  });
  platform.onSocket('/chat', (request, socket, head) =>
    sockets.handleUpgrade(request, socket, head, (client) => serve(platform, client, `http://${request.headers.host}`)),
  );

  const lin = 'person-lin';
  const lastOf = (sender: string, receiver: string) =>
    chat.history(sender, `c2c_${receiver}`, Infinity).find(({ isSelf }) => isSelf)!.msgID!;
  platform.event('聊天', '许佳宁给林晓雨发一条消息', () => chat.write('person-xu', { userID: lin }, text('在忙吗？')));
  platform.event('聊天', '许佳宁撤回自己的最后一条消息', () => chat.revoke(lastOf('person-xu', lin)));
  platform.event('聊天', '林晓雨给许佳宁的最后一条消息发送失败', () => chat.fail(lastOf(lin, 'person-xu')));
  platform.event('聊天', '林晓雨在别的手机上登录', () => chat.clients.kick(lin));
  platform.event('聊天', '林晓雨的聊天登录过期', () => chat.clients.expire(lin));

  platform.route(
    'POST /im/userSig',
    signedIn(({ person, body }) =>
      body?.userID === person.profile.uuid
        ? ok({ userSig: chat.clients.issueSignature(person.profile.uuid) })
        : refuse('无权为该用户签名'),
    ),
  );

  const files = new Map<string, { bytes: Buffer; type?: string }>();
  platform.route('PUT /chat/files/:name', ({ params, body, headers }) => {
    files.set(params.name!, { bytes: (body as Buffer | undefined) ?? Buffer.alloc(0), type: headers['content-type'] });
    return ok(null);
  });
  // The chat service's own SDK sends a form.
  platform.route('POST /chat/files/:name', async ({ params, body, headers }) => {
    const reply = new Response(body as Buffer<ArrayBuffer>, { headers: { 'Content-Type': headers['content-type']! } });
    const form = (await reply.formData()) as unknown as Map<string, File>;
    files.set(params.name!, { bytes: Buffer.from(await form.get('file')!.arrayBuffer()) });
    return ok(null);
  });
  platform.route('GET /chat/files/:name', (call) => {
    const file = files.get(call.params.name!);
    return file ? storedFile(file.bytes, call, file.type) : notFound('文件不存在');
  });
}

function serve(platform: Platform, socket: WebSocket, origin: string): void {
  const chat = platform.of(Chat);
  let user: string | undefined;
  const client: Client = {
    send: (frame) => socket.send(JSON.stringify(frame)),
    close: () => {
      // Nothing that is still on its way counts any more.
      user = undefined;
      socket.close();
    },
    drop: () => socket.terminate(),
  };

  const work = ({ call, args, seen }: CallFrame, instead?: SdkResult): SdkResult => {
    if (call === 'sendMessage' && user) return chat.send(user, args[0] as OutgoingMessage, instead);
    if (instead) return instead;
    if (call === 'login') {
      const result = chat.clients.logIn(client, args[0] as Login);
      if (result.code === CODE.OK) user = (args[0] as Login).userID;
      return result;
    }
    if (!user) return { code: CODE.NOT_LOGGED_IN, desc: 'not logged in' };
    if (call === 'createUpload')
      return { code: CODE.OK, desc: '', data: { url: `${origin}/chat/files/${randomUUID()}.${String(args[0])}` } };
    return operationsOf(chat, user, seen)[call]?.(...args) ?? { code: CODE.INVALID, desc: `unknown call ${call}` };
  };

  socket.on('message', async (data) => {
    const frame = JSON.parse(String(data)) as CallFrame;
    const path = `/chat/${frame.call}`;
    platform.log({ method: 'CHAT', host: '', path, query: {}, body: frame.args, status: 200 });
    const faked = platform.faked.take('CHAT', path);
    if (faked?.silent) return;
    if (faked?.delayMs) await wait(faked.delayMs);
    await faked?.after;
    const result = work(frame, faked?.body as SdkResult | undefined);
    if (faked?.lost) return socket.terminate();
    socket.send(JSON.stringify({ answers: frame.id, result }));
  });
  socket.on('close', () => user && chat.clients.leave(user, client));
}
