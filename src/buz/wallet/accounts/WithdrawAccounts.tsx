/*
 * Draws the withdrawal accounts of a merchant or an agent as cards, with actions to add, delete
 * and choose a default. The chosen `Side` provides everything that differs between the two
 * screens. Its `keeper` goes to `useCards`, which returns the loading state, the rows and the
 * actions; each action starts in a card, passes up through a callback and is run by that hook for
 * the account concerned.
 */
import type { WithdrawAccount } from '../../../api/account/withdrawAccounts';
import { readFlag, readText } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { Button } from '../../../components/controls/Button';
import { BulletList } from '../../../components/lists/BulletList';
import { LoadedContent } from '../../../components/page/LoadedContent';
import { EmptyState } from '../../../components/page/PageState';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { CardsSkeleton } from '../../../components/page/Skeleton';
import { BankCardFace } from '../../../domains/money/BankCardFace';
import { CardAction, CardTile } from '../../../domains/money/CardTile';
import { useCards } from '../../../domains/money/useCards';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { AGENT, MERCHANT, type Side } from './sides';

export const MerchantAccounts = () => <Accounts of={MERCHANT} />;

export const AgentAccounts = () => <Accounts of={AGENT} />;

/** Where the money of a shop or an agent can go. */
function Accounts({ of: { title, keeper, addRoute, tip } }: { of: Side }) {
  // The add button opens the route named by the side, so merchants and agents reach their own
  // form.
  const navigation = useAppNavigation();
  const accounts = useCards(keeper);
  // The footer depends on the sign-in state alone, so accounts can be added even while the list is
  // loading. Rows are keyed by their id as text, which must be unique for React to match cards to
  // accounts when one is deleted.
  return (
    <Screen
      header={<ScreenHeader title={title} />}
      footer={
        accounts.data.isSignedOut ? undefined : (
          <Button icon="plus" label="添加提现账户" onPress={() => navigation.navigate(addRoute)} />
        )
      }
    >
      <LoadedContent screenData={accounts.data} skeleton={<CardsSkeleton />}>
        {() => (
          <>
            {accounts.list.length === 0 && <EmptyState title="暂无提现账户" hint="请添加提现账户以便进行提现操作" />}
            {accounts.list.map((account) => (
              <Account
                key={readText(account.id)}
                account={account}
                busy={accounts.isBusy(account)}
                onMakeDefault={() => void accounts.makeDefault(account)}
                onDelete={() => void accounts.remove(account)}
              />
            ))}
            <Card>
              <BulletList {...tip} />
            </Card>
          </>
        )}
      </LoadedContent>
    </Screen>
  );
}

/**
 * The card keeps no state of its own. The callbacks take no arguments because the list has already
 * bound them to the account.
 */
interface AccountProps {
  account: WithdrawAccount;
  busy: boolean;
  onMakeDefault: () => void;
  onDelete: () => void;
}

/**
 * `readText` and `readFlag` turn the fields of the server's row into text and a flag before they
 * are used, so the string operations below work on text.
 */
function Account({ account, busy, onMakeDefault, onDelete }: AccountProps) {
  const bankName = readText(account.bankName);
  const isDefault = readFlag(account.isDefault);
  // Only the exact value 'personal' counts; other values fall through to the corporate label.
  const isPersonal = account.accountType === 'personal';
  // The card type is added for personal accounts only, and an empty one is left out together with
  // its ' · '.
  const kind = isPersonal ? ['法人银行卡', readText(account.cardType)].filter(Boolean).join(' · ') : '对公账户';
  // `slice(-4)` keeps the end of the number; one with fewer than four characters would appear
  // whole after the asterisks. Both actions are disabled while the account is busy, and making it
  // the default isn't offered when it already is.
  return (
    <CardTile
      face={
        <BankCardFace
          bankName={bankName}
          kind={kind}
          number={`**** **** **** ${readText(account.cardNo).slice(-4)}`}
          isDefault={isDefault}
        >
          <AppText color="onDark">{readText(account.accountName)}</AppText>
        </BankCardFace>
      }
    >
      {!isDefault && <CardAction label="设为默认" about={bankName} disabled={busy} onPress={onMakeDefault} />}
      <CardAction icon="xshanchu" label="删除" about={bankName} disabled={busy} onPress={onDelete} />
    </CardTile>
  );
}
