/*
 * Connects the shared Chat state to the local server through a WebSocket, HTTP routes for
 * signatures and files, and events that play the other side of a talk. Each socket gets its own
 * connectClient, which remembers who has logged in. A frame is parsed, logged, matched with a fake
 * reply if there is one, run as an operation and answered under its own ID. Calls other than login
 * need a logged-in user, unless a fake result answers them.
 */
import { randomUUID } from 'node:crypto';
import { setTimeout as wait } from 'node:timers/promises';
import { WebSocketServer, type WebSocket } from 'ws';

import { CODE, type SdkResult } from '../../src/platform/chat/chatSdk.types';
import type { CallFrame, Login, OutgoingMessage } from '../../src/platform/chat/socket/protocol';
import { fileReply } from '../core/fileReply';
import { requireSignIn, type LocalServer } from '../core/LocalServer';
import { notFound, ok, refuse } from '../core/replies';
import { Chat, textContent } from './Chat';
import type { ChatClient } from './ChatClients';
import { createUserOperations } from './operations';

export { addDemoData } from './demoData';

/**
 * Adds the chat service: its WebSocket, file storage and signatures.
 *
 * Calls appear in the request log as "CHAT /chat/sendMessage". To replace the result of a call, use
 * `server.fakeReplies.add({ path: '/chat/sendMessage', body: { code: 6012, desc: 'timeout' } })`.
 */
export function addEndpoints(server: LocalServer): void {
  const chat = server.getState(Chat);
  // With noServer, ws opens no port of its own. The local server passes upgrade requests on
  // through the handler below.
  const sockets = new WebSocketServer({ noServer: true });
  // terminate cuts the connection at once, without waiting for the client to take part in a
  // closing handshake.
  server.onClose(() => {
    for (const socket of sockets.clients) socket.terminate();
  });
  server.addSocketHandler('/chat', (request, socket, head) =>
    sockets.handleUpgrade(request, socket, head, (client) =>
      connectClient(server, client, `http://${request.headers.host}`),
    ),
  );

  const lin = 'person-lin';
  // Takes the first own message in the history, which is the last one sent only if the history
  // starts with the newest. Throws if the sender has written nothing there.
  const lastMessageFrom = (sender: string, receiver: string) =>
    chat.getHistory(sender, `c2c_${receiver}`, Infinity).find(({ isSelf }) => isSelf)!.msgID!;
  server.addEvent('聊天', '许佳宁给林晓雨发一条消息', () =>
    chat.write('person-xu', { userID: lin }, textContent('在忙吗？')),
  );
  server.addEvent('聊天', '许佳宁撤回自己的最后一条消息', () => chat.revoke(lastMessageFrom('person-xu', lin)));
  server.addEvent('聊天', '林晓雨给许佳宁的最后一条消息发送失败', () =>
    chat.markAsFailed(lastMessageFrom(lin, 'person-xu')),
  );
  server.addEvent('聊天', '林晓雨在别的手机上登录', () => chat.clients.kick(lin));
  server.addEvent('聊天', '林晓雨的聊天登录过期', () => chat.clients.expireSignatures(lin));

  server.addRoute(
    'POST /im/userSig',
    requireSignIn(({ user, body }) =>
      body?.userID === user.profile.uuid
        ? ok({ userSig: chat.clients.issueSignature(user.profile.uuid) })
        : refuse('无权为该用户签名'),
    ),
  );

  // Uploads stay in memory, and both upload routes share this map: a second upload under the same
  // name replaces the first.
  const files = new Map<string, { bytes: Buffer; type?: string }>();
  server.addRoute('PUT /chat/files/:name', ({ params, body, headers }) => {
    files.set(params.name!, { bytes: (body as Buffer | undefined) ?? Buffer.alloc(0), type: headers['content-type'] });
    return ok(null);
  });
  // The chat vendor's SDK uploads files as a form.
  server.addRoute('POST /chat/files/:name', async ({ params, body, headers }) => {
    // A Response is used here as a form parser. It needs the original Content-Type, because that
    // header holds the boundary between the parts.
    const reply = new Response(body as Buffer<ArrayBuffer>, { headers: { 'Content-Type': headers['content-type']! } });
    const form = (await reply.formData()) as unknown as Map<string, File>;
    files.set(params.name!, { bytes: Buffer.from(await form.get('file')!.arrayBuffer()) });
    return ok(null);
  });
  server.addRoute('GET /chat/files/:name', (request) => {
    const file = files.get(request.params.name!);
    return file ? fileReply(file.bytes, request, file.type) : notFound('文件不存在');
  });
}

function connectClient(server: LocalServer, socket: WebSocket, origin: string): void {
  const chat = server.getState(Chat);
  // Unset until a login succeeds. The client object, the operations and the close handler below
  // share this variable.
  let user: string | undefined;
  const client: ChatClient = {
    send: (frame) => socket.send(JSON.stringify(frame)),
    close: () => {
      // Refuse calls that still arrive while the connection is closing.
      user = undefined;
      socket.close();
    },
    drop: () => socket.terminate(),
  };

  const runOperation = ({ call, args, seen }: CallFrame, fakeResult?: SdkResult): SdkResult => {
    // Comes before the general check for fake results, because chat.send takes the fake result
    // itself. Without a user, the call falls through to the checks below.
    if (call === 'sendMessage' && user) return chat.send(user, args[0] as OutgoingMessage, fakeResult);
    if (fakeResult) return fakeResult;
    if (call === 'login') {
      // A faked login does not get this far, so it leaves `user` unset even if its code is OK.
      const result = chat.clients.logIn(client, args[0] as Login);
      if (result.code === CODE.OK) user = (args[0] as Login).userID;
      return result;
    }
    if (!user) return { code: CODE.NOT_LOGGED_IN, desc: 'not logged in' };
    if (call === 'createUpload')
      return { code: CODE.OK, desc: '', data: { url: `${origin}/chat/files/${randomUUID()}.${String(args[0])}` } };
    // The operations are built anew for each call, since `seen` belongs to the frame. A name
    // without an operation gives undefined and so the INVALID result.
    return (
      createUserOperations(chat, user, seen)[call]?.(...args) ?? { code: CODE.INVALID, desc: `unknown call ${call}` }
    );
  };

  // The handler can wait, and later frames do not wait for it. Answers may therefore leave in
  // another order than the calls came, and `answers` tells the client which call is meant.
  socket.on('message', async (data) => {
    const frame = JSON.parse(String(data)) as CallFrame;
    const path = `/chat/${frame.call}`;
    server.logRequest({ method: 'CHAT', host: '', path, query: {}, body: frame.args, status: 200 });
    const fakeReply = server.fakeReplies.take('CHAT', path);
    // Returns before the operation runs, so the call changes nothing in the chat and gets no
    // answer.
    if (fakeReply?.silent) return;
    if (fakeReply?.delayMs) await wait(fakeReply.delayMs);
    await fakeReply?.after;
    const result = runOperation(frame, fakeReply?.body as SdkResult | undefined);
    // Here the operation has already run: its effects stay, but the client loses the connection
    // instead of getting the result.
    if (fakeReply?.lost) return socket.terminate();
    socket.send(JSON.stringify({ answers: frame.id, result }));
  });
  socket.on('close', () => user && chat.clients.removeClient(user, client));
}
