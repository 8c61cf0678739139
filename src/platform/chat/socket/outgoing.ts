import { randomText } from '../../crypto/randomText';
import { uploadLimitMs } from '../../objectStorage/uploading';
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

/** The service did not take a file, or could not be reached. */
class StoringFailed extends Error {
  constructor(
    message: string,
    readonly code: number,
  ) {
    super(message);
  }
}

/** By its ending and its type a player knows what it gets: iPhones play nothing else. */
const TYPES = {
  m4a: 'audio/mp4',
  webm: 'audio/webm',
  ogg: 'audio/ogg',
  jpg: 'image/jpeg',
  png: 'image/png',
  mp4: 'video/mp4',
};
type Ending = keyof typeof TYPES;

type Call = (name: string, args: unknown[], isWanted?: () => boolean) => Promise<SdkResult>;

/**
 * Messages on their way out: made first, with their files stored by the service, then sent. Each has its id before it
 * leaves, so that one which goes out twice arrives once.
 */
export function outgoing(call: Call) {
  const created = new Map<string, SdkContent>();
  const sent = new Set<string>();

  const create = (content: SdkContent): SdkResult<{ id: string }> => {
    const id = randomText();
    created.set(id, content);
    return { code: CODE.OK, desc: '', data: { id } };
  };

  /** The address at which everybody finds the file. Not every file tells what it is: then it is the `usual`. */
  async function store(path: string, usual: Ending): Promise<string> {
    const file = await openLocalFile(path);
    const ending = (Object.keys(TYPES) as Ending[]).find((each) => TYPES[each] === file.type) ?? usual;
    const { code, desc, data } = (await call('createUpload', [ending])) as SdkResult<{ url: string }>;
    if (code !== CODE.OK || !data) throw new StoringFailed(desc, code);
    const body = await file.read(0, file.size);
    const headers = { 'Content-Type': TYPES[ending] };
    const signal = AbortSignal.timeout(uploadLimitMs(file.size));
    const reply = await fetch(data.url, { method: 'PUT', body, headers, signal }).catch((error: Error) => {
      throw new StoringFailed(error.message, CODE.NO_NETWORK);
    });
    if (!reply.ok) throw new Error(`HTTP ${reply.status}`);
    return data.url;
  }

  const createWithFile = async (contentOf: () => Promise<SdkContent>): Promise<SdkResult<{ id?: string }>> => {
    try {
      return create(await contentOf());
    } catch (error) {
      const code = error instanceof StoringFailed ? error.code : CODE.FILE_FAILED;
      return { code, desc: error instanceof Error ? error.message : String(error) };
    }
  };

  const send = (message: OutgoingMessage, isWanted?: () => boolean) => {
    sent.add(message.msgID);
    return call('sendMessage', [message], isWanted) as SdkAnswer<SdkMessage>;
  };

  const toUser = (content: SdkContent, userID: string) => send({ ...content, msgID: randomText(), userID });
  const toGroup = (content: SdkContent, groupID: string) => send({ ...content, msgID: randomText(), groupID });
  const text = (content: string): SdkContent => ({ elemType: ELEM.TEXT, textElem: { text: content } });
  const custom = (data: string): SdkContent => ({ elemType: ELEM.CUSTOM, customElem: { data } });

  const messages = {
    createTextMessage: async (content) => create(text(content)),
    createImageMessage: (path) =>
      createWithFile(async () => ({
        elemType: ELEM.IMAGE,
        imageElem: { imageList: [{ url: await store(path, 'jpg') }] },
      })),
    createVideoMessage: (path, _type, duration, snapshotPath) =>
      createWithFile(async () => {
        const videoUrl = await store(path, 'mp4');
        // Without a cover the app names the video itself.
        const snapshotUrl = snapshotPath === path ? undefined : await store(snapshotPath, 'jpg');
        return { elemType: ELEM.VIDEO, videoElem: { videoUrl, snapshotUrl, duration } };
      }),
    createSoundMessage: (path, duration) =>
      createWithFile(async () => ({ elemType: ELEM.SOUND, soundElem: { url: await store(path, 'm4a'), duration } })),
    createCustomMessage: async (data) => create(custom(data)),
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
    /** The service tells all of a user's pages about a message, also the one that sent it. */
    isEcho: ({ msgID = '' }: SdkMessage) => sent.delete(msgID),
    sendC2CTextMessage: (content: string, userID: string) => toUser(text(content), userID),
    sendC2CCustomMessage: (data: string, userID: string) => toUser(custom(data), userID),
    sendGroupTextMessage: (content: string, groupID: string) => toGroup(text(content), groupID),
    sendGroupCustomMessage: (data: string, groupID: string) => toGroup(custom(data), groupID),
  };
}
