/*
 * Lets the user enter from when and until when a business licence or an ID card is valid, by
 * picking days or by stating that the document has no expiry date. Nothing is stored here except
 * whether a picker is open: the dates are read from the form's values and written back with
 * `form.change`. An expiry field holds either a day or the text 长期, so the date box and the chip
 * beside it work on the same value, and choosing one replaces the other.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Chip } from '../../../../components/controls/Chip';
import { FieldFrame } from '../../../../components/controls/FieldFrame';
import { FieldPair } from '../../../../components/controls/FieldPair';
import { PickerBox } from '../../../../components/controls/PickerField';
import { DayPickerSheet } from '../../../../components/layers/DayField';
import { FILL_ROW, space } from '../../../../components/tokens';
import { useScreenSize } from '../../../../hooks/useScreenSize';
import { isValidDay, toDay, type Day } from '../../../../services/formats/calendar';
import type { CompanyDocuments } from './companyDocuments';
import { NO_EXPIRY } from './days';
import type { ApplyContext } from './DocumentPhotoField';

/** Names of the form fields that contain a date of validity. */
type DayFieldName = Extract<keyof CompanyDocuments, `${string}Valid${string}`>;

interface Props {
  form: ApplyContext<CompanyDocuments>['form'];
}

/**
 * Each date has its own frame and shows its own error, unlike the ID card's two dates, which share
 * one frame.
 */
export const LicenceValidityFields = ({ form, hint }: Props & { hint: string }) => (
  <>
    <FieldFrame required label="营业执照注册日期" {...form.errorProps('businessLicenseValidFrom')}>
      <StartDayBox form={form} name="businessLicenseValidFrom" label="营业执照注册日期" placeholder="请选择注册日期" />
    </FieldFrame>
    <FieldFrame required label="营业执照到期日期" hintBelow={hint} {...form.errorProps('businessLicenseValidTo')}>
      <View style={styles.row}>
        <View style={styles.day}>
          <ExpiryDayBox
            form={form}
            name="businessLicenseValidTo"
            startDay={form.values.businessLicenseValidFrom}
            label="营业执照到期日期"
            placeholder="请选择到期日期"
          />
        </View>
        <NoExpiryChip form={form} name="businessLicenseValidTo" />
      </View>
    </FieldFrame>
  </>
);

interface IdCardProps extends Props {
  hint?: string;
  /** Label of the button for cards without an expiry date. If set, the button gets a row of its own. */
  noExpiryLabel?: string;
}

/** The dates from which and until which the legal representative's ID card is valid. */
export function IdCardValidityFields({ form, hint, noExpiryLabel: label }: IdCardProps) {
  const { width, textScale } = useScreenSize();
  // Created once but shown in one of three places: in a row of its own if there is a label,
  // otherwise beside the dates or, if they leave no room, in the frame's `endContent`. Without a
  // label, the chip falls back to 长期.
  const noExpiryChip = <NoExpiryChip form={form} name="legalIdValidTo" label={label} />;
  // Larger text needs more room, so the width is divided by the text scale. A screen 430 wide fits
  // at scale 1, but at scale 1.2 it counts as about 358, which is below 390.
  const fitsOneRow = width / textScale >= MIN_WIDTH_FOR_ONE_ROW;
  return (
    <FieldFrame
      required
      label="证件有效期"
      endContent={!label && !fitsOneRow && noExpiryChip}
      hintBelow={hint}
      {...form.errorProps('legalIdValidFrom')}
    >
      <View style={styles.row}>
        <View style={styles.days}>
          <FieldPair forDates separator="至">
            <StartDayBox narrow form={form} name="legalIdValidFrom" label="证件开始日期" placeholder="开始日期" />
            <ExpiryDayBox
              narrow
              form={form}
              name="legalIdValidTo"
              startDay={form.values.legalIdValidFrom}
              label="证件结束日期"
              placeholder="结束日期"
            />
          </FieldPair>
        </View>
        {!label && fitsOneRow && noExpiryChip}
      </View>
      {label && <View style={styles.row}>{noExpiryChip}</View>}
    </FieldFrame>
  );
}

/** The smallest screen width for two dates and the 长期 (no expiry) button in one row. */
const MIN_WIDTH_FOR_ONE_ROW = 390;

interface DayProps extends Props {
  name: DayFieldName;
  label: string;
  placeholder: string;
  narrow?: boolean;
  earliest?: Day;
  latest?: Day;
  opensAt?: Day;
}

/**
 * A document can't start in the future, so today is the last day offered. It is worked out on each
 * render, so a form left open overnight catches up when it next renders.
 */
const StartDayBox = (props: DayProps) => <DayBox latest={toDay()} {...props} />;

/**
 * Limits the picker to days from the start day on, and opens it there. An empty or invalid start
 * day sets no limit. The limit applies only while picking: changing the start day later leaves a
 * stored expiry day as it is.
 */
const ExpiryDayBox = ({ startDay, ...props }: DayProps & { startDay: string }) => {
  const earliest = isValidDay(startDay) ? startDay : undefined;
  return <DayBox earliest={earliest} opensAt={earliest} {...props} />;
};

function DayBox({ form, name, label, placeholder, narrow, ...limits }: DayProps) {
  const [open, setOpen] = useState(false);
  // May be 长期 instead of a day. The box shows that text as it is, but the picker gets undefined,
  // since it can't select it. An empty box is marked invalid if its field has an error. The ID
  // card's expiry box looks at the error of `legalIdValidFrom`, which stands for both dates, so if
  // only the end date is empty, only that box is marked.
  const value = form.values[name];
  return (
    <>
      <PickerBox
        narrow={narrow}
        label={label}
        value={value}
        placeholder={placeholder}
        isFromPhoto={form.isFilledFromPhoto(name)}
        isInvalid={!value && Boolean(form.errorProps(name === 'legalIdValidTo' ? 'legalIdValidFrom' : name).formError)}
        onPress={() => setOpen(true)}
      />
      <DayPickerSheet
        visible={open}
        title={label}
        value={isValidDay(value) ? value : undefined}
        onPick={(day) => form.change({ [name]: day })}
        onClose={() => setOpen(false)}
        {...limits}
      />
    </>
  );
}

/**
 * Pressing the chip again keeps 长期. To undo it, the user picks a day, which overwrites the value.
 */
const NoExpiryChip = ({ form, name, label = NO_EXPIRY }: Props & { name: DayFieldName; label?: string }) => (
  <Chip label={label} selected={form.values[name] === NO_EXPIRY} onPress={() => form.change({ [name]: NO_EXPIRY })} />
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.s },
  days: { flex: 1 },
  // Wide enough for a full date. If the text is very large, the 长期 button moves to the next row.
  day: { ...FILL_ROW, flexBasis: 160 },
});
