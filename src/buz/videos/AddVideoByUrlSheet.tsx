/*
 * Takes a video's details in a sheet, checks them and sends them as a new feed entry. One table of
 * fields drives both the inputs and the checks, and a field's name ties its form value, input and
 * error together. On submit, the typed strings become a trimmed draft, which goes to the
 * exactly-once sender along with a way to look the entry up on the server. The sheet closes,
 * resets and reports the addition only once the result counts as done.
 */
import { apiService } from '../../api/ApiService';
import type { FeedEntryDraft } from '../../api/base/videos';
import { optionalText, readRows } from '../../api/core/fields';
import { Button } from '../../components/controls/Button';
import { FormFields } from '../../components/controls/FormFields';
import { TextField, type TextFieldProps } from '../../components/controls/TextField';
import { Sheet } from '../../components/layers/Sheet';
import { useRunUnlessClosed } from '../../components/layers/useRunUnlessClosed';
import type { Check } from '../../hooks/useFieldErrors';
import { useForm } from '../../hooks/useForm';
import { showAlertAndWait } from '../../platform/alerts/dialogs';
import type { ShowResult } from '../../services/exactlyOnce/exactlyOnceAction';
import { sendExactlyOnce } from '../../services/exactlyOnce/sendExactlyOnce';
import { showReasonIfNotDone } from '../../services/exactlyOnce/showReasonIfNotDone';

/**
 * The values are strings because text inputs edit them; the two numbers are parsed when the draft
 * is built. The duration starts empty, the sort order at '0', and both are sent as 0 if left
 * alone.
 */
const EMPTY_FORM = {
  publisher_user_uuid: '',
  publisher_nickname: '',
  publisher_avatar: '',
  video_url: '',
  cover_url: '',
  title: '',
  description: '',
  duration_seconds: '',
  sort_order: '0',
};

type VideoForm = typeof EMPTY_FORM;

interface Field extends Pick<TextFieldProps, 'required' | 'keyboardType' | 'multiline'> {
  name: keyof VideoForm;
  label: string;
  placeholder: string;
  /** The error message if the field is empty. Only required fields have this message. */
  missingMessage?: string;
}

/**
 * The order here is the order of the inputs on the sheet and of the checks. A missingMessage makes
 * a field required: it sets the required mark and gives the check its text, so the two can't
 * disagree.
 */
const FIELDS: Field[] = [
  {
    name: 'publisher_user_uuid',
    label: '发布人用户 UUID',
    placeholder: '绑定对应用户的 UUID',
    missingMessage: '请填写发布人用户 UUID',
  },
  { name: 'publisher_nickname', label: '发布人昵称', placeholder: '展示用昵称，可选' },
  { name: 'publisher_avatar', label: '发布人头像 URL', placeholder: '头像链接，可选', keyboardType: 'url' },
  {
    name: 'video_url',
    label: '视频地址',
    placeholder: '视频文件 URL',
    missingMessage: '请填写视频地址',
    keyboardType: 'url',
  },
  { name: 'cover_url', label: '封面图 URL', placeholder: '封面图链接，可选', keyboardType: 'url' },
  {
    name: 'title',
    label: '视频文案/标题',
    placeholder: '发布视频的文案',
    missingMessage: '请填写视频文案/标题',
    multiline: true,
  },
  { name: 'description', label: '描述（可选）', placeholder: '补充描述', multiline: true },
  { name: 'duration_seconds', label: '时长（秒）', placeholder: '0', keyboardType: 'number-pad' },
  { name: 'sort_order', label: '排序值（越大越靠前）', placeholder: '0', keyboardType: 'number-pad' },
];

/**
 * A check has a message only if the field is blank and has a missingMessage. A title of two spaces
 * gives its message, a filled title gives false, and an empty cover_url gives undefined, so
 * optional fields pass.
 */
const getVideoChecks = (form: VideoForm) =>
  FIELDS.map(({ name, missingMessage }): Check<VideoForm> => [!form[name].trim() && missingMessage, name]);

/**
 * Empty text counts as 0. Otherwise parseInt reads the leading digits: '90' gives 90 and '1.9'
 * gives 1, while 'abc' gives null, so NaN never gets into the draft.
 */
function parseWholeNumberOrNull(text: string): number | null {
  const number = Number.parseInt(text || '0', 10);
  return Number.isNaN(number) ? null : number;
}

/**
 * Required texts are trimmed here because the checks only trim for their own test. A blank
 * nickname is sent as '用户'.
 */
const toFeedEntry = (form: VideoForm): FeedEntryDraft => ({
  publisher_user_uuid: form.publisher_user_uuid.trim(),
  publisher_nickname: form.publisher_nickname.trim() || '用户',
  publisher_avatar: optionalText(form.publisher_avatar),
  video_url: form.video_url.trim(),
  cover_url: optionalText(form.cover_url),
  title: form.title.trim(),
  description: optionalText(form.description),
  duration_seconds: parseWholeNumberOrNull(form.duration_seconds),
  sort_order: parseWholeNumberOrNull(form.sort_order),
});

const addFeedEntry = (entry: FeedEntryDraft, showResult: ShowResult<unknown, boolean>) =>
  sendExactlyOnce(
    {
      kind: 'add feed entry',
      content: entry,
      lookupData: { title: entry.title, publisher: entry.publisher_user_uuid },
      actionName: `「${entry.title}」`,
      whereToCheck: '视频管理',
      followUp: 'another',
      // Looks for the entry among the first 50 videos by title and publisher, since a new entry
      // has no id yet on this side. Both values come from the trimmed draft. The id is undefined
      // if nothing matches, and a second video with the same title and publisher would count as
      // the same one.
      loadServerState: async ({ lookupData }) => {
        const { data, ...response } = await apiService.getVideosList({ page: 1, page_size: 50 });
        const isSame = (each: { title: string; publisher_user_uuid?: string }) =>
          each.title === lookupData.title && each.publisher_user_uuid === lookupData.publisher;
        return { ...response, data: readRows(data?.list).find(isSame)?.id };
      },
      send: ({ content }) => apiService.createVideo(content),
      failureMessage: '添加失败',
    },
    showResult,
  );

interface Props {
  visible: boolean;
  onClose: () => void;
  onAdded: () => void;
}

/** Adds a video to the feed by its url. Nothing is uploaded. */
export function AddVideoByUrlSheet({ visible, onClose, onAdded }: Props) {
  const { field, reset, busy, submit } = useForm({ kind: 'feed entry', recordId: 'new' }, EMPTY_FORM, {
    check: getVideoChecks,
    clearsAfterSubmit: true,
  });

  const beginClose = useRunUnlessClosed(visible, onClose);

  const handleSubmit = () =>
    submit((form) => {
      // Taken before the request starts, so that it belongs to the sheet as it was at submit; it
      // is called after the answer has arrived.
      const close = beginClose();
      return addFeedEntry(toFeedEntry(form), async (added, origin) => {
        // Nothing was added, and the reason has been shown. Returning here skips the close and the
        // reset, so the sheet keeps what was typed.
        if (showReasonIfNotDone(added, origin, '失败')) return false;
        // Closing, resetting and refreshing come before the awaited alert, so that none of them
        // waits for the user to dismiss it.
        close();
        reset();
        onAdded();
        await showAlertAndWait(origin, '成功', '视频已添加');
        return true;
      });
    });

  return (
    <Sheet
      visible={visible}
      title="添加视频"
      onClose={onClose}
      footer={<Button label="发布视频" busy={busy} onPress={() => void handleSubmit()} />}
    >
      <FormFields>
        {FIELDS.map(({ name, missingMessage, ...looks }) => (
          <TextField key={name} required={missingMessage !== undefined} {...field(name)} {...looks} />
        ))}
      </FormFields>
    </Sheet>
  );
}
