/*
 * Shows the days of validity of a business licence and an ID card, each with a chip for papers
 * without an end. The form holds all the values: the boxes, the sheets and the chips read from it
 * and write back through its change function. A chip and the last day share one field, so choosing
 * either replaces the other. The first day limits what can be picked as the last one. Only whether
 * a sheet is open is kept locally.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Chip } from '../../../../components/controls/Chip';
import { FieldFrame } from '../../../../components/controls/FieldFrame';
import { FieldPair } from '../../../../components/controls/FieldPair';
import { PickerBox } from '../../../../components/controls/PickerField';
import { DaySheet } from '../../../../components/layers/DayField';
import { FILL_ROW, space } from '../../../../components/tokens';
import { useScreenSize } from '../../../../hooks/useScreenSize';
import { isDay, toDay, type Day } from '../../../../services/formats/calendar';
import type { CompanyPapers } from './companyPapers';
import { FOREVER } from './days';
import type { Papers } from './PaperField';

/** Those of the form that name a day. */
type DayName = Extract<keyof CompanyPapers, `${string}Valid${string}`>;

interface Props {
  form: Papers<CompanyPapers>['form'];
}

/** When the business licence was given, and until when it is valid. */
export const LicenceDays = ({ form, hint }: Props & { hint: string }) => (
  <>
    <FieldFrame required label="营业执照注册日期" {...form.mark('businessLicenseValidFrom')}>
      <FirstDay form={form} name="businessLicenseValidFrom" label="营业执照注册日期" placeholder="请选择注册日期" />
    </FieldFrame>
    <FieldFrame required label="营业执照到期日期" hintBelow={hint} {...form.mark('businessLicenseValidTo')}>
      <View style={styles.row}>
        <View style={styles.day}>
          <LastDay
            form={form}
            name="businessLicenseValidTo"
            first={form.values.businessLicenseValidFrom}
            label="营业执照到期日期"
            placeholder="请选择到期日期"
          />
        </View>
        <Forever form={form} name="businessLicenseValidTo" />
      </View>
    </FieldFrame>
  </>
);

interface IdCardProps extends Props {
  hint?: string;
  /** The words for a card without an end, where they stand in a line of their own. */
  forever?: string;
}

/** From when until when the legal representative's ID card is valid. */
export function IdCardDays({ form, hint, forever: words }: IdCardProps) {
  const { width, textScale } = useScreenSize();
  // This one chip goes to one of three places. With words of its own it stands in a line below the
  // days. Otherwise it follows the days if there is room, or moves to the end content of the
  // frame.
  const forever = <Forever form={form} name="legalIdValidTo" label={words} />;
  // Larger text needs more room, so the width is divided by the text scale. A screen 390 wide has
  // room at scale 1, but at scale 1.3 it counts as 300 and the chip leaves the line.
  const hasRoom = width / textScale >= ROOM_FOR_THREE;
  return (
    <FieldFrame
      required
      label="证件有效期"
      endContent={!words && !hasRoom && forever}
      hintBelow={hint}
      {...form.mark('legalIdValidFrom')}
    >
      <View style={styles.row}>
        <View style={styles.days}>
          <FieldPair forDates separator="至">
            <FirstDay narrow form={form} name="legalIdValidFrom" label="证件开始日期" placeholder="开始日期" />
            <LastDay
              narrow
              form={form}
              name="legalIdValidTo"
              first={form.values.legalIdValidFrom}
              label="证件结束日期"
              placeholder="结束日期"
            />
          </FieldPair>
        </View>
        {!words && hasRoom && forever}
      </View>
      {words && <View style={styles.row}>{forever}</View>}
    </FieldFrame>
  );
}

/** Of a screen that has two days and a chip in one line. */
const ROOM_FOR_THREE = 390;

interface DayProps extends Props {
  name: DayName;
  label: string;
  placeholder: string;
  narrow?: boolean;
  earliest?: Day;
  latest?: Day;
  opensAt?: Day;
}

/**
 * The limit is worked out on each render, not once when the module loads. A latest day among the
 * props would replace it, because the props are spread after it.
 */
const FirstDay = (props: DayProps) => <DayBox latest={toDay()} {...props} />;

const LastDay = ({ first, ...props }: DayProps & { first: string }) => {
  // The first day is plain text from the form and may still be empty. Then the last day gets no
  // lower limit and no day to open at.
  const earliest = isDay(first) ? first : undefined;
  return <DayBox earliest={earliest} opensAt={earliest} {...props} />;
};

/**
 * Joins the box that shows the value with the sheet that changes it. The box shows any text,
 * including FOREVER, but the sheet only gets a value that is a day. The limits aren't read here:
 * they pass through to the sheet.
 */
function DayBox({ form, name, label, placeholder, narrow, ...limits }: DayProps) {
  const [open, setOpen] = useState(false);
  const value = form.values[name];
  // Both days of the ID card stand in one frame, which carries the mark of legalIdValidFrom, so
  // the last day looks up its error there. Only an empty box turns invalid: if just the last day
  // is missing, the first one stays unmarked.
  return (
    <>
      <PickerBox
        narrow={narrow}
        label={label}
        value={value}
        placeholder={placeholder}
        isFromPhoto={form.isRead(name)}
        isInvalid={!value && Boolean(form.mark(name === 'legalIdValidTo' ? 'legalIdValidFrom' : name).formError)}
        onPress={() => setOpen(true)}
      />
      <DaySheet
        visible={open}
        title={label}
        value={isDay(value) ? value : undefined}
        onPick={(day) => form.change({ [name]: day })}
        onClose={() => setOpen(false)}
        {...limits}
      />
    </>
  );
}

/**
 * FOREVER is stored as the value of the day field itself. Pressing a selected chip writes it again
 * and doesn't clear it; picking a day in the sheet does.
 */
const Forever = ({ form, name, label = FOREVER }: Props & { name: DayName; label?: string }) => (
  <Chip label={label} selected={form.values[name] === FOREVER} onPress={() => form.change({ [name]: FOREVER })} />
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.s },
  days: { flex: 1 },
  // Enough for a whole day; on a page at twice its size the chip follows below.
  day: { ...FILL_ROW, flexBasis: 160 },
});
