import { useState } from 'react';

import { Tag } from '../../components/controls/Badge';
import { Button } from '../../components/controls/Button';
import { FormRow, InputRow, PickerRow } from '../../components/controls/InputRow';
import { RadioGroup } from '../../components/controls/RadioGroup';
import { DaySheet } from '../../components/layers/DayField';
import { Section } from '../../components/lists/ListRow';
import { SpacedSections } from '../../components/lists/SpacedSections';
import { LoadedContent } from '../../components/page/LoadedContent';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { BlocksSkeleton } from '../../components/page/Skeleton';
import { space } from '../../components/tokens';
import { isDay, startOfMonth, toDay } from '../../services/formats/calendar';
import { AvatarButton } from './edit/AvatarButton';
import { Introduction } from './edit/Introduction';
import { useEditProfile } from './edit/useEditProfile';

const GENDERS = [
  { key: 'male', label: '男' },
  { key: 'female', label: '女' },
] as const;

const ADULT = 18;
const REVIEWED = <Tag label="待审核" tone="warning" />;

/** How the user appears to others. What staff are looking at stands fast until they are done. */
export function EditProfile() {
  const { profile, form, changingAvatar, handleSave, ...avatar } = useEditProfile();
  const { values, change, field, busy: saving } = form;
  const [choosingBirthday, setChoosingBirthday] = useState(false);

  const save = (
    <Button
      size="head"
      label="保存"
      busy={saving}
      // A profile that never came would be wiped.
      disabled={!profile.data || changingAvatar}
      onPress={handleSave}
    />
  );

  return (
    <Screen fieldsLocked={saving} header={<ScreenHeader title="修改个人资料" right={!profile.isSignedOut && save} />}>
      <LoadedContent screenData={profile} skeleton={<BlocksSkeleton gap={space.xxl} heights={[148, 214, 160]} />}>
        {({ pendingAudit: held = {} }) => (
          <SpacedSections>
            <AvatarButton
              avatar={held.avatar || values.avatar}
              nickname={values.nickname}
              isReviewed={Boolean(held.avatar)}
              busy={changingAvatar}
              onAlbum={avatar.handleChangeAvatar}
              onCamera={avatar.handleTakePhotoAvatar}
            />
            <Section title="基本信息">
              <InputRow
                label="昵称"
                placeholder="请输入昵称"
                maxLength={20}
                editable={!held.nickname}
                endContent={held.nickname && REVIEWED}
                note={held.nickname && `当前昵称：${values.nickname}`}
                {...field('nickname')}
                value={held.nickname || values.nickname}
              />
              <FormRow label="性别">
                <RadioGroup
                  inRow
                  label="性别"
                  options={GENDERS}
                  selectedKey={values.gender || undefined}
                  onSelect={(gender) => change({ gender })}
                />
              </FormRow>
              <PickerRow
                label="生日"
                placeholder="请选择生日"
                value={values.birthday}
                onPress={() => setChoosingBirthday(true)}
              />
            </Section>
            <Section title="个人简介" endContent={held.bio && REVIEWED}>
              <Introduction
                inForce={held.bio ? values.bio : undefined}
                {...field('bio')}
                value={held.bio || values.bio}
              />
            </Section>
          </SpacedSections>
        )}
      </LoadedContent>
      <DaySheet
        visible={choosingBirthday}
        title="选择生日"
        value={isDay(values.birthday) ? values.birthday : undefined}
        latest={toDay()}
        opensAt={values.birthday ? undefined : startOfMonth(toDay(), -12 * ADULT)}
        onPick={(birthday) => change({ birthday })}
        onClose={() => setChoosingBirthday(false)}
      />
    </Screen>
  );
}
