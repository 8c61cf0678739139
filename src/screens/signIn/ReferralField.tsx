import { StyleSheet, View } from 'react-native';

import { Collapsible } from '../../components/base/Collapsible';
import { TextField } from '../../components/controls/TextField';
import { TextLink } from '../../components/controls/TextLink';
import { space } from '../../components/tokens';
import { OFFICIAL_REFERRAL_CODE } from '../../config/settings';
import { extractInviteCodeOrKeepText } from '../../services/referral/inviteCode';
import type { ReferralSignIn } from './useReferralSignIn';

interface Props {
  referral: ReferralSignIn;
  /** Set this for sign-in methods that need no referral code, such as the password. */
  hidden?: boolean;
}

/** Field for the referral code. It appears only for new users. */
export function ReferralField({ referral, hidden }: Props) {
  const { isNewUser, code, setCode, scan } = referral;
  return (
    <Collapsible visible={isNewUser === true && !hidden}>
      <View style={styles.field}>
        <TextField
          form={undefined}
          icon="xdaren1"
          placeholder="达人推荐码（必填）"
          autoCapitalize="none"
          autoCorrect={false}
          value={code}
          onChangeText={(text) => setCode(extractInviteCodeOrKeepText(text))}
        />
        <View style={styles.help}>
          {!code.trim() && (
            <>
              <TextLink icon="xsaoyisao" label="扫码推荐码" onPress={scan} />
              <TextLink label="没有推荐码？使用官方推荐码" onPress={() => setCode(OFFICIAL_REFERRAL_CODE)} />
            </>
          )}
        </View>
      </View>
    </Collapsible>
  );
}

const styles = StyleSheet.create({
  field: { paddingTop: space.m },
  // The links disappear when the user begins to type. Their space stays, so that the layout barely shifts.
  help: {
    minHeight: 38,
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'space-between',
    columnGap: space.m,
    paddingTop: space.xs,
    paddingHorizontal: space.xs,
  },
});
