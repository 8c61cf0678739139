/*
 * Lets the user pick a province and a city, searches for bank branches there and hands the chosen
 * one to the caller. The regions are loaded first, and the form is built from them. A search goes
 * from the form's checks into a request held in state, and its branches come back as the rows
 * below the button. Pressing a row reports the branch and then closes the sheet.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { BankCardRegionProvince, CnapsBranch } from '../../api/account/bankCards';
import { apiService } from '../../api/ApiService';
import { readRows, readText } from '../../api/core/fields';
import { AppText } from '../../components/base/AppText';
import { Touchable } from '../../components/base/Touchable';
import { Button } from '../../components/controls/Button';
import { PickerField } from '../../components/controls/PickerField';
import { TextField } from '../../components/controls/TextField';
import { Sheet } from '../../components/layers/Sheet';
import { LoadableContent } from '../../components/page/LoadableContent';
import { FormSkeleton } from '../../components/page/Skeleton';
import { colors, space } from '../../components/tokens';
import { useLatestResult } from '../../hooks/useLatestResult';
import { useScreenData } from '../../hooks/useScreenData';
import { presentAlert } from '../../platform/alerts/alert';
import { createDialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlert } from '../../platform/alerts/dialogs';
import { dismissKeyboard } from '../../platform/view/enterKey';
import { RegionNamePicker } from './RegionNamePicker';

/**
 * What the caller already knows about the account. Both values go into the search query and aren't
 * shown or edited here.
 */
interface Account {
  /** Name of the bank, without the branch. */
  bankName: string;
  /** The card number as the user has typed it, including spaces. */
  cardNumberDisplay: string;
}

interface Props extends Account {
  visible: boolean;
  onClose: () => void;
  /**
   * Called with the pressed branch, just before `onClose`, so callers don't need to close the
   * picker themselves.
   */
  onSelect: (branch: CnapsBranch) => void;
}

/**
 * Lets the user search for the bank branch of an account. If a bottom sheet opens this picker, render the picker inside
 * that sheet.
 */
export const CnapsBranchPickerModal = ({ visible, onClose, onSelect, ...account }: Props) => (
  <Sheet visible={visible} title="选择开户支行" onClose={onClose}>
    <BranchSearch
      {...account}
      onSelect={(branch) => {
        // The caller gets the branch before it is asked to close, so its own state is set by the
        // time it hides the sheet.
        onSelect(branch);
        onClose();
      }}
    />
  </Sheet>
);

/**
 * The inner parts don't get `visible` and `onClose`: opening and closing is left to the modal.
 */
type PartProps = Account & Pick<Props, 'onSelect'>;

function BranchSearch(props: PartProps) {
  // A reply without provinces is turned into one without data, so that having nothing to choose
  // from counts as missing data and not as a loaded, empty list. The other fields of the reply are
  // passed on unchanged.
  const regions = useScreenData(async () => {
    const { data, ...response } = await apiService.getBankCardRegionOptions();
    const provinces = readRows(data?.provinces);
    return { ...response, data: provinces.length > 0 ? provinces : undefined };
  });
  return (
    <LoadableContent screenData={regions} skeleton={<FormSkeleton fields={3} label="正在加载省市区…" />}>
      {(provinces) => <BranchSearchForm {...props} provinces={provinces} />}
    </LoadableContent>
  );
}

/**
 * Taken from the API method itself, so a change to its parameters shows up here as a type error.
 */
type Query = Parameters<typeof apiService.queryBankCardCnaps>[0];

/**
 * The whole text must be six digits: "330100" passes, while "3301" and an empty text don't.
 */
const SIX_DIGITS = /^\d{6}$/;

function BranchSearchForm({
  provinces,
  bankName,
  cardNumberDisplay,
  onSelect,
}: PartProps & { provinces: BankCardRegionProvince[] }) {
  // Province and city are kept by name, as the pickers return them. The id of the city is looked
  // up only when a search starts.
  const [province, setProvince] = useState('');
  const [city, setCity] = useState('');
  const [keyword, setKeyword] = useState('');
  const [openPicker, setOpenPicker] = useState<'province' | 'city'>();
  // Derived on each render from the chosen province, so it can't get out of step with it. While no
  // province is chosen, the list is empty and the field shows 0 cities.
  const cities = readRows(provinces.find(({ provinceName }) => provinceName === province)?.cities);
  const { branches, searching, search } = useBranchSearch();

  // Runs from the button and from the keyboard's search key. Each failed check shows an alert and
  // stops before a request is made.
  const handleSearch = () => {
    dismissKeyboard();
    if (!province.trim() || !city.trim()) return presentAlert('提示', '请先选择开户省份、城市/地区');
    const cityCode = readText(cities.find(({ cityName }) => cityName === city)?.cityId);
    if (!SIX_DIGITS.test(cityCode)) return presentAlert('提示', '地区编码无效，请重新选择省、市（区）');
    // Only the digits of the card number are sent, and only if there are at least six. "6222 02"
    // becomes "622202", while "6222 0" has five digits and is left out.
    const digits = cardNumberDisplay.replace(/\D/g, '');
    search({
      province: province.trim(),
      city: city.trim(),
      cityCode,
      cardNo: digits.length >= 6 ? digits : undefined,
      bank: bankName.trim(),
      keyword: keyword.trim(),
    });
  };

  return (
    <View style={styles.form}>
      <PickerField
        label={`省份（共 ${provinces.length} 个）`}
        value={province}
        placeholder="点击选择省份"
        onPress={() => setOpenPicker('province')}
      />
      <PickerField
        label={`城市 / 地区（${cities.length} 个可选）`}
        value={city}
        placeholder={province ? '点击选择城市或地区' : '请先选省份'}
        onPress={() => (province ? setOpenPicker('city') : presentAlert('提示', '请先选择省份'))}
      />
      <TextField
        form={undefined}
        label="支行关键字（选填）"
        placeholder="如「滨江路支行」"
        hint="省市区与总行已定时，不同地区结果不同"
        returnKeyType="search"
        value={keyword}
        onChangeText={setKeyword}
        onSubmitEditing={handleSearch}
      />
      <Button kind="ink" label="查询支行" busy={searching} onPress={handleSearch} />
      <AppText kind="small" color="textSoft">
        {branches.length > 0 ? '在下方列表中选择一条支行' : '选好省市区后点「查询支行」获取联行号列表'}
      </AppText>
      <View>
        {branches.map((branch) => (
          <Touchable
            key={branch.cnaps_code}
            pressEffect="background"
            style={styles.branch}
            onPress={() => onSelect(branch)}
          >
            <AppText strong>{branch.cnaps_name}</AppText>
            <AppText kind="small" color="textSoft">
              联行号 {branch.cnaps_code}
            </AppText>
            {readText(branch.addr) !== '' && (
              <AppText kind="small" color="textFaint">
                {branch.addr}
              </AppText>
            )}
          </Touchable>
        ))}
      </View>
      <RegionNamePicker
        visible={openPicker === 'province'}
        title="选择省份"
        placeholder="搜索省份"
        emptyText="无匹配省份"
        names={provinces.map(({ provinceName }) => provinceName)}
        onPick={(name) => {
          setProvince(name);
          // The old city belongs to the previous province. If it stayed, its name would no longer
          // be found in the new list of cities, and the search would stop at the check of the
          // region code.
          setCity('');
          setOpenPicker(undefined);
        }}
        onClose={() => setOpenPicker(undefined)}
      />
      <RegionNamePicker
        visible={openPicker === 'city'}
        title="选择城市 / 地区"
        placeholder="搜索城市"
        emptyText="无匹配城市"
        names={cities.map(({ cityName }) => cityName)}
        onPick={(name) => {
          setCity(name);
          setOpenPicker(undefined);
        }}
        onClose={() => setOpenPicker(undefined)}
      />
    </View>
  );
}

/** Searches for bank branches. Late results of earlier searches are ignored. */
function useBranchSearch() {
  // The attempt number makes a repeated search with unchanged fields differ from the one before,
  // so the button can also be used to try again.
  const [request, setRequest] = useState<{ query: Query; attempt: number }>();
  const { data: branches = [], isLoading } = useLatestResult(request, async ({ query }, isCurrent) => {
    // Created before the wait, so that the alerts below are tied to the moment when the search was
    // started.
    const origin = { ...createDialogOrigin(), actionName: '查询支行' };
    const { success, message, data } = await apiService.queryBankCardCnaps(query);
    const found = success ? readRows(data?.list) : [];
    // A search that has been replaced ends here without an alert. Otherwise its failure could pop
    // up over the results of the newer search.
    if (!isCurrent()) return found;
    if (!success) showAlert(origin, '提示', message || '查询失败');
    else if (found.length === 0) showAlert(origin, '提示', '无匹配支行，可调整关键字后重试');
    return found;
  });
  // Before the first search there is no request, so the button isn't shown as busy then, whatever
  // `isLoading` says.
  return {
    branches,
    searching: request !== undefined && isLoading,
    // Builds on the previous state, so attempts count 1, 2, 3 even if two searches are started
    // before the next render.
    search: (next: Query) => setRequest((before) => ({ query: next, attempt: (before?.attempt ?? 0) + 1 })),
  };
}

const styles = StyleSheet.create({
  form: { gap: space.xl },
  branch: {
    gap: space.xxs,
    paddingVertical: space.m,
    borderTopWidth: 1,
    borderTopColor: colors.line,
  },
});
