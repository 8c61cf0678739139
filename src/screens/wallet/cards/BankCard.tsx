/*
 * Shows the user's bank cards together with the state of their identity verification, which
 * decides whether cards can be added. The list and its actions come from useBankCards, and the
 * verification is a separate request; the content waits for both. Revealing a number runs through
 * a third hook: a card asks for it, the password prompt opens, and a successful check returns the
 * id of the card whose number may be shown. That id is compared with each card in the list, so one
 * number at most is revealed by it.
 */
import { StyleSheet, View } from 'react-native';

import type { BankCard as Card } from '../../../api/account/bankCards';
import { NO_REALNAME_AUTH, type RealnameAuthStatus } from '../../../api/account/realName';
import { apiService } from '../../../api/ApiService';
import { REQUEST_FAILED_MESSAGE } from '../../../api/core/ApiResult';
import { AppText } from '../../../components/base/AppText';
import { Button } from '../../../components/controls/Button';
import { IconButton } from '../../../components/controls/IconButton';
import { Icon } from '../../../components/icons/Icon';
import { PaymentPasswordPrompt } from '../../../components/layers/PaymentPasswordPrompt';
import { LoadableContent } from '../../../components/page/LoadableContent';
import { EmptyState } from '../../../components/page/PageState';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { CardsSkeleton } from '../../../components/page/Skeleton';
import { colors, radius, space, TEXT_BESIDE_IMAGE } from '../../../components/tokens';
import { useRevealWithPassword } from '../../../domains/money/useRevealWithPassword';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import { useScreenData } from '../../../hooks/useScreenData';
import { showAlert, showConfirm } from '../../../platform/alerts/dialogs';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { getMaskedCardNumber } from '../../../services/wallet/cardNumbers';
import { ConsumerBankCard } from './ConsumerBankCard';
import { useBankCards } from './useBankCards';

/** Users can already add cards while their verification is under review. */
const canAddCards = ({ status }: RealnameAuthStatus) => ['success', 'pending'].includes(status);

/** The bank cards to which the user withdraws money. */
export function BankCard() {
  const navigation = useAppNavigation();
  const verification = useScreenData(apiService.getRealnameAuthStatus, {
    whenEmpty: 'failed',
    whenRefused: NO_REALNAME_AUTH,
  });
  /** Undefined until the verification status is loaded. */
  const isVerified = verification.data && canAddCards(verification.data);
  // The notice about the verification stands above the cards, so both must appear together.
  const isVerificationLoaded = Boolean(verification.data || verification.failure || verification.isSignedOut);
  const cards = useBankCards();
  // The check function is a constant declared further down. That works because this line runs at
  // render time, when the whole module has been evaluated.
  const reveal = useRevealWithPassword(checkPaymentPassword);

  const goToVerification = () => navigation.navigate('RealNameAuth');
  // The busy flag greys the plus icon, and run wraps the complete sequence of loading, asking and
  // navigating.
  const { busy: isChecking, run } = useOneAtATime();
  // Both the plus button and the empty state lead here. While the status is unknown, for example
  // after a failed request, isVerified is undefined rather than false: no notice is shown, the
  // buttons stay, and the press itself finds out the status.
  const handleAddCard = () =>
    run(async (origin) => {
      // Load the status again: the user may have completed the verification a moment ago.
      const newestStatus = isVerified ? undefined : await verification.loadNow();
      // Loading takes time, so the user may have moved on. Stopping here keeps the dialogs and the
      // add screen from appearing over another page.
      if (newestStatus?.requiresLogin || !navigation.isFocused()) return;
      // The newest status comes first, then the one already on the screen. For a user who can
      // already add cards, nothing was loaded again, so the second one is used.
      const data = newestStatus?.data ?? verification.data;
      // Reached only if neither the new request nor an earlier one brought a status. The server's
      // message is preferred to the general one.
      if (!data) return showAlert(origin, '提示', newestStatus?.message || REQUEST_FAILED_MESSAGE);
      // Uses the status just loaded, not isVerified, which still has the value from the render. If
      // the screen showed "none" and the new answer is "success", the user goes straight to the
      // add screen.
      if (canAddCards(data)) return cards.add();
      const question = '添加银行卡需要先完成实名认证，是否前往实名认证？';
      if (await showConfirm(origin, '需要实名认证', question, { yes: '去认证', no: '取消' })) goToVerification();
    });

  return (
    <Screen
      header={
        <ScreenHeader
          title="银行卡"
          right={
            <IconButton
              name="plus"
              label="添加银行卡"
              aria-busy={isChecking}
              color={isChecking ? 'idle' : undefined}
              onPress={() => void handleAddCard()}
            />
          }
        />
      }
    >
      <LoadableContent
        screenData={isVerificationLoaded ? cards.screenData : { ...cards.screenData, data: undefined }}
        skeleton={<CardsSkeleton />}
      >
        {() => (
          <>
            {isVerified === false && <VerificationNotice onPress={goToVerification} />}
            {cards.list.length === 0 && (
              <EmptyState
                title="暂无银行卡"
                hint={isVerified === false ? '完成实名认证后可添加银行卡' : '点击右上角添加银行卡'}
                action={
                  isVerified === false
                    ? undefined
                    : { label: '添加银行卡', icon: 'plus', onPress: () => void handleAddCard() }
                }
              />
            )}
            {cards.list.map((card) => (
              <ConsumerBankCard
                key={card.id}
                card={card}
                revealed={card.id === reveal.revealed}
                busy={cards.isBusy(card)}
                onShow={() => reveal.startReveal(card)}
                onHide={reveal.hide}
                onMakeDefault={() => void cards.makeDefault(card)}
                onDelete={() => void cards.remove(card)}
              />
            ))}
          </>
        )}
      </LoadableContent>
      <PaymentPasswordPrompt
        visible={Boolean(reveal.cardToReveal)}
        title="输入支付密码以查看卡号"
        purpose={
          reveal.cardToReveal ? `${reveal.cardToReveal.bankName} ${getMaskedCardNumber(reveal.cardToReveal)}` : ''
        }
        onFilled={reveal.submitPassword}
        onClose={reveal.cancel}
      />
    </Screen>
  );
}

/**
 * Success returns the card's id, which the screen compares with each card to decide which number
 * to show. A refusal returns the text for the user; a missing or empty server message is replaced
 * by the one about a wrong password. Only the id of the card is read, and the password is checked
 * without reference to the card.
 */
const checkPaymentPassword = async (password: string, { id }: Card) => {
  const { success, message } = await apiService.verifyPaymentPassword(password);
  return success ? { shown: id } : { refusal: message || '支付密码错误，请重新输入' };
};

/**
 * Shown only when the status is known and doesn't allow cards, so a failed request doesn't make a
 * verified user look unverified.
 */
const VerificationNotice = ({ onPress }: { onPress: () => void }) => (
  <View style={styles.notice}>
    <Icon name="xjinggao" size={22} color="warning" />
    <View style={TEXT_BESIDE_IMAGE}>
      <AppText strong>未实名认证</AppText>
      <AppText kind="small" color="textSoft">
        完成实名认证后可添加银行卡
      </AppText>
    </View>
    <Button kind="ink" size="small" label="去认证" onPress={onPress} />
  </View>
);

/**
 * Wrapping lets the button move to a second line if the text and the button don't fit side by
 * side.
 */
const styles = StyleSheet.create({
  notice: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: space.m,
    padding: space.l,
    borderRadius: radius.m,
    backgroundColor: colors.warningSoft,
  },
});
