/*
 * Loads the user's profile into a form and lets them change the avatar, nickname, gender, birthday
 * and introduction. The useEditProfile hook owns the loading, the form values and the avatar
 * handlers; the one piece of state kept here is whether the birthday picker is open. Edits go into
 * the form through change and field, and handleSave runs from the button in the header. Values
 * waiting for approval come separately, in pendingAudit, and are shown in place of the published
 * ones.
 */
import { useState } from 'react';

import { Tag } from '../../components/controls/Badge';
import { Button } from '../../components/controls/Button';
import { FormRow, InputRow, PickerRow } from '../../components/controls/InputRow';
import { RadioGroup } from '../../components/controls/RadioGroup';
import { DayPickerSheet } from '../../components/layers/DayField';
import { Section } from '../../components/lists/ListRow';
import { SpacedSections } from '../../components/lists/SpacedSections';
import { LoadableContent } from '../../components/page/LoadableContent';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { BlocksSkeleton } from '../../components/page/Skeleton';
import { space } from '../../components/tokens';
import { isValidDay, startOfMonth, toDay } from '../../services/formats/calendar';
import { AvatarButton } from './edit/AvatarButton';
import { BioField } from './edit/BioField';
import { useEditProfile } from './edit/useEditProfile';

/**
 * The labels are displayed, while the keys are what change puts into the form. The const assertion
 * keeps the keys as the literals 'male' and 'female' instead of plain strings.
 */
const GENDERS = [
  { key: 'male', label: '男' },
  { key: 'female', label: '女' },
] as const;

/**
 * Used just to choose the month at which an empty birthday picker opens: -12 * 18 = -216 months
 * from today. It is no age limit, as the sole bound given to the picker is today as the latest
 * day.
 */
const ADULT_AGE = 18;
const IN_REVIEW_TAG = <Tag label="待审核" tone="warning" />;

/**
 * Screen to edit the user's profile. While staff are reviewing a new nickname or introduction, that field is locked.
 */
export function EditProfile() {
  // The rest pattern gathers what remains of the hook's result, including the two avatar handlers,
  // under the name avatar. The picture's address is in values.avatar, not here.
  const { profile, form, changingAvatar, handleSave, ...avatar } = useEditProfile();
  // Saving and changing the avatar have separate busy flags. Saving locks the fields of the whole
  // screen; an avatar change leaves them editable but disables the save button.
  const { values, change, field, busy: saving } = form;
  // The picker sits outside LoadableContent and reads the birthday from the form. An empty
  // birthday makes it open 18 years back, while a filled but invalid one passes neither a value
  // nor a month to open at.
  const [choosingBirthday, setChoosingBirthday] = useState(false);

  const saveButton = (
    <Button
      size="head"
      label="保存"
      busy={saving}
      // Before the profile is loaded, saving would overwrite it with empty fields.
      disabled={!profile.data || changingAvatar}
      onPress={handleSave}
    />
  );

  // For the nickname and the introduction, value comes after the spread of field(...), because the
  // later prop wins: the text in review must replace the form's own value. The published text then
  // moves to the note or to publishedBio. The default for pendingAudit covers undefined but not
  // null.
  return (
    <Screen
      fieldsLocked={saving}
      header={<ScreenHeader title="修改个人资料" right={!profile.isSignedOut && saveButton} />}
    >
      <LoadableContent screenData={profile} skeleton={<BlocksSkeleton gap={space.xxl} heights={[148, 214, 160]} />}>
        {({ pendingAudit: inReview = {} }) => (
          <SpacedSections>
            <AvatarButton
              avatar={inReview.avatar || values.avatar}
              nickname={values.nickname}
              isInReview={Boolean(inReview.avatar)}
              busy={changingAvatar}
              onAlbum={avatar.handleChangeAvatar}
              onCamera={avatar.handleTakePhotoAvatar}
            />
            <Section title="基本信息">
              <InputRow
                label="昵称"
                placeholder="请输入昵称"
                maxLength={20}
                editable={!inReview.nickname}
                endContent={inReview.nickname && IN_REVIEW_TAG}
                note={inReview.nickname && `当前昵称：${values.nickname}`}
                {...field('nickname')}
                value={inReview.nickname || values.nickname}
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
            <Section title="个人简介" endContent={inReview.bio && IN_REVIEW_TAG}>
              <BioField
                publishedBio={inReview.bio ? values.bio : undefined}
                {...field('bio')}
                value={inReview.bio || values.bio}
              />
            </Section>
          </SpacedSections>
        )}
      </LoadableContent>
      <DayPickerSheet
        visible={choosingBirthday}
        title="选择生日"
        value={isValidDay(values.birthday) ? values.birthday : undefined}
        latest={toDay()}
        opensAt={values.birthday ? undefined : startOfMonth(toDay(), -12 * ADULT_AGE)}
        onPick={(birthday) => change({ birthday })}
        onClose={() => setChoosingBirthday(false)}
      />
    </Screen>
  );
}
