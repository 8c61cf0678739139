import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { UserReport } from '../../../api/account/friends';
import { apiService } from '../../../api/ApiService';
import { optionalText } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { Button } from '../../../components/controls/Button';
import { Chip } from '../../../components/controls/Chip';
import { TextField } from '../../../components/controls/TextField';
import { UploadTile } from '../../../components/controls/UploadTile';
import { Sheet } from '../../../components/layers/Sheet';
import { space } from '../../../components/tokens';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import { showAlert } from '../../../platform/alerts/alert';
import { errorWords } from '../../../platform/errorWords';
import { settle } from '../../../services/settle/settle';
import { tellUndone } from '../../../services/settle/tellUndone';
import { pickAndUploadMultipleImages } from '../../../services/uploads/pickAndUpload';

const REASONS: [type: UserReport['reportType'], label: string][] = [
  ['harassment', '骚扰'],
  ['spam', '垃圾信息'],
  ['fraud', '欺诈'],
  ['inappropriate_content', '不当内容'],
  ['other', '其他'],
];

const MOST_PICTURES = 6;
const LONGEST_TEXT = 500;

interface Props {
  userId: string;
  nickname: string;
  onClose: () => void;
}

/** Tells the platform about somebody. What was written stays until it has arrived. */
export function ReportSheet({ userId, nickname, onClose }: Props) {
  const [reportType, setType] = useState<UserReport['reportType']>('other');
  const [text, setText] = useState('');
  const [pictures, setPictures] = useState<string[]>([]);
  const adding = useOneAtATime();
  const sending = useOneAtATime();
  /** What is chosen now is stored before the report goes out. */
  const upload = useRef<Promise<string[]>>(undefined);

  const addPictures = () =>
    adding.run(async () => {
      upload.current = pickAndUploadMultipleImages({
        scope: 'report',
        maxCount: MOST_PICTURES - pictures.length,
      }).catch((error: unknown) => {
        showAlert('上传失败', errorWords(error, '截图上传失败，请重试'));
        return [];
      });
      const added = await upload.current;
      upload.current = undefined;
      setPictures((old) => [...old, ...added].slice(0, MOST_PICTURES));
    });

  const submit = () =>
    sending.run(async () => {
      const onTheirWay = (await upload.current) ?? [];
      const images = [...pictures, ...onTheirWay].slice(0, MOST_PICTURES);
      const report: UserReport = {
        reportedUserId: userId,
        reportType,
        reportContent: optionalText(text),
        reportImageUrls: images.length > 0 ? images : undefined,
      };
      let reply: string | undefined;
      const settled = await settle({
        what: `report ${userId}`,
        where: '投诉',
        // Nobody is reported twice on one day.
        trace: async () => {
          const answer = await apiService.checkCanReportUser(userId);
          return { ...answer, data: answer.data?.canReport ? null : 'reported' };
        },
        send: async () => {
          const answer = await apiService.reportUser(report);
          reply = answer.message;
          return answer;
        },
      });
      if (tellUndone(settled)) return;
      onClose();
      showAlert('提示', reply || '举报已提交，我们会尽快处理。');
    });

  const close = () => {
    if (!sending.busy) onClose();
  };
  return (
    <Sheet
      visible
      title={`投诉「${nickname}」`}
      onClose={close}
      footer={
        <View style={styles.buttons}>
          <Button label="取消" kind="outline" disabled={sending.busy} style={styles.cancel} onPress={close} />
          <Button label="提交举报" busy={sending.busy} style={styles.submit} onPress={() => void submit()} />
        </View>
      }
    >
      <AppText kind="small" color="textSoft">
        请选择举报类型（必选）
      </AppText>
      <View style={styles.wrap}>
        {REASONS.map(([type, label]) => (
          <Chip key={type} onCard label={label} selected={type === reportType} onPress={() => setType(type)} />
        ))}
      </View>
      <AppText kind="small" color="textSoft" style={styles.next}>
        举报截图（选填，最多 6 张）
      </AppText>
      <View style={styles.pictures}>
        {pictures.map((uri) => (
          <UploadTile
            key={uri}
            label="截图"
            uri={uri}
            style={styles.picture}
            onPress={() => {}}
            onRemove={() => setPictures(pictures.filter((each) => each !== uri))}
          />
        ))}
        {pictures.length < MOST_PICTURES && (
          <UploadTile
            label="添加"
            percent={adding.busy ? 0 : undefined}
            style={styles.picture}
            onPress={() => void addPictures()}
          />
        )}
      </View>
      <AppText kind="small" color="textSoft" style={styles.next}>
        补充说明（选填，最多 500 字）
      </AppText>
      <TextField
        multiline
        placeholder="请简要描述举报原因或补充证据说明"
        maxLength={LONGEST_TEXT}
        disabled={sending.busy}
        value={text}
        onChangeText={(words) => setText(words.slice(0, LONGEST_TEXT))}
      />
    </Sheet>
  );
}

const styles = StyleSheet.create({
  wrap: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  next: { marginTop: space.s },
  pictures: { flexDirection: 'row', flexWrap: 'wrap', gap: space.l },
  picture: { width: 64, height: 64 },
  buttons: { flexDirection: 'row', gap: space.s },
  cancel: { flex: 1 },
  submit: { flex: 2 },
});
