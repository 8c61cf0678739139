import { createRandomId } from '../../crypto/randomId';
import { getUploadTimeoutMs } from '../../objectStorage/uploadTimeout';
import { openLocalFile } from '../../storage/localFiles';
import {
  CODE,
  ELEM,
  type MessageManager,
  type SdkAnswer,
  type SdkContent,
  type SdkMessage,
  type SdkResult,
} from '../chatSdk.types';
import type { OutgoingMessage } from './protocol';

/** Thrown if the server refuses a file, or can't be reached. */
class UploadError extends Error {
  constructor(
    message: string,
    readonly code: number,
  ) {
    super(message);
  }
}

/**
 * MIME types by file extension. Audio and video players need the extension and the MIME type to recognise a file.
 * Without them, iPhones play nothing.
 */
const MIME_TYPES = {
  m4a: 'audio/mp4',
  webm: 'audio/webm',
  ogg: 'audio/ogg',
  jpg: 'image/jpeg',
  png: 'image/png',
  mp4: 'video/mp4',
};
type Extension = keyof typeof MIME_TYPES;

type Call = (name: string, args: unknown[], isWanted?: () => boolean) => Promise<SdkResult>;

/**
 * Creates the SDK operations that create and send messages.
 *
 * When a message is created, its file is uploaded, and the message gets an id. If the message is sent twice under this
 * id, the server delivers it only once.
 */
export function createSendingOperations(call: Call) {
  const created = new Map<string, SdkContent>();
  const sentIDs = new Set<string>();

  const create = (content: SdkContent): SdkResult<{ id: string }> => {
    const id = createRandomId();
    created.set(id, content);
    return { code: CODE.OK, desc: '', data: { id } };
  };

  /** Uploads a file and returns its public URL. If the file's type is unknown, uses `defaultExtension`. */
  async function uploadFile(path: string, defaultExtension: Extension): Promise<string> {
    const file = await openLocalFile(path);
    const extension =
      (Object.keys(MIME_TYPES) as Extension[]).find((each) => MIME_TYPES[each] === file.type) ?? defaultExtension;
    const { code, desc, data } = (await call('createUpload', [extension])) as SdkResult<{ url: string }>;
    if (code !== CODE.OK || !data) throw new UploadError(desc, code);
    const body = await file.read(0, file.size);
    const headers = { 'Content-Type': MIME_TYPES[extension] };
    const signal = AbortSignal.timeout(getUploadTimeoutMs(file.size));
    const response = await fetch(data.url, { method: 'PUT', body, headers, signal }).catch((error: Error) => {
      throw new UploadError(error.message, CODE.NO_NETWORK);
    });
    if (!response.ok) throw new Error(`HTTP ${response.status}`);
    return data.url;
  }

  const createWithFile = async (contentOf: () => Promise<SdkContent>): Promise<SdkResult<{ id?: string }>> => {
    try {
      return create(await contentOf());
    } catch (error) {
      const code = error instanceof UploadError ? error.code : CODE.FILE_FAILED;
      return { code, desc: error instanceof Error ? error.message : String(error) };
    }
  };

  const send = (message: OutgoingMessage, isWanted?: () => boolean) => {
    sentIDs.add(message.msgID);
    return call('sendMessage', [message], isWanted) as SdkAnswer<SdkMessage>;
  };

  const sendToUser = (content: SdkContent, userID: string) => send({ ...content, msgID: createRandomId(), userID });
  const sendToGroup = (content: SdkContent, groupID: string) => send({ ...content, msgID: createRandomId(), groupID });
  const createTextContent = (content: string): SdkContent => ({ elemType: ELEM.TEXT, textElem: { text: content } });
  const createCustomContent = (data: string): SdkContent => ({ elemType: ELEM.CUSTOM, customElem: { data } });

  const messages = {
    createTextMessage: async (content) => create(createTextContent(content)),
    createImageMessage: (path) =>
      createWithFile(async () => ({
        elemType: ELEM.IMAGE,
        imageElem: { imageList: [{ url: await uploadFile(path, 'jpg') }] },
      })),
    createVideoMessage: (path, _type, duration, snapshotPath) =>
      createWithFile(async () => {
        const videoUrl = await uploadFile(path, 'mp4');
        // If there is no cover image, the app passes the path of the video itself. Don't upload the video twice.
        const snapshotUrl = snapshotPath === path ? undefined : await uploadFile(snapshotPath, 'jpg');
        return { elemType: ELEM.VIDEO, videoElem: { videoUrl, snapshotUrl, duration } };
      }),
    createSoundMessage: (path, duration) =>
      createWithFile(async () => ({
        elemType: ELEM.SOUND,
        soundElem: { url: await uploadFile(path, 'm4a'), duration },
      })),
    createCustomMessage: async (data) => create(createCustomContent(data)),
    sendMessage: async ({ id, formerID = id, receiver, groupID, cloudCustomData, isWanted }) => {
      const content = created.get(id);
      if (!content) return { code: CODE.INVALID, desc: 'message cannot be nil' };
      const to = groupID ? { groupID } : { userID: receiver };
      const result = await send({ ...content, msgID: formerID, cloudCustomData, ...to }, isWanted);
      if (result.code === CODE.OK) created.delete(id);
      return result;
    },
  } satisfies Partial<MessageManager>;

  return {
    messages,
    /**
     * Returns whether this client has sent the message itself. The server reports each message to all clients of its
     * sender, too. Returns `true` only once for each message.
     */
    isEcho: ({ msgID = '' }: SdkMessage) => sentIDs.delete(msgID),
    sendC2CTextMessage: (content: string, userID: string) => sendToUser(createTextContent(content), userID),
    sendC2CCustomMessage: (data: string, userID: string) => sendToUser(createCustomContent(data), userID),
    sendGroupTextMessage: (content: string, groupID: string) => sendToGroup(createTextContent(content), groupID),
    sendGroupCustomMessage: (data: string, groupID: string) => sendToGroup(createCustomContent(data), groupID),
  };
}
