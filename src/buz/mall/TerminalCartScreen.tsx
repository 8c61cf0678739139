/*
 * Shows the merchant's cart and lets the user change quantities, delete lines, empty the cart and
 * go on to checkout. Lines, load state and error text come from the shared cart, and the screen
 * keeps no copy, so a change appears as soon as the cart's store updates. Clearing and deleting
 * ask for confirmation first. Checkout waits for queued changes, then passes the lines and their
 * total on as navigation parameters.
 */
import { StyleSheet } from 'react-native';

import { Card } from '../../components/base/Card';
import { IconButton } from '../../components/controls/IconButton';
import { Stepper } from '../../components/controls/Stepper';
import { HeaderLink } from '../../components/controls/TextLink';
import { ProductRow } from '../../components/lists/ProductRow';
import { LoadableContent } from '../../components/page/LoadableContent';
import { EmptyState, ErrorCard, ErrorState } from '../../components/page/PageState';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { CardsSkeleton } from '../../components/page/Skeleton';
import { space } from '../../components/tokens';
import { useOneAtATime } from '../../hooks/useOneAtATime';
import { createDialogOrigin, type DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showConfirm } from '../../platform/alerts/dialogs';
import { getDisplayableImageUrl } from '../../services/mall/mallImages';
import { getTotalPrice, type TerminalCartItem } from '../../services/mall/terminalGoods';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { checkCartChangeOrShowError } from './checkCartChangeOrShowError';
import { TotalBar } from './TotalBar';
import { useMerchantCart } from './useMerchantCart';

/**
 * Used for both `run` and `isBusy`, so that the total bar asks about the checkout task by itself,
 * while the clear link uses the general `busy` flag.
 */
const CHECKOUT_TASK = 'checkout';

/** The merchant's cart in the materials mall. */
export function TerminalCartScreen() {
  const navigation = useAppNavigation();
  const { account, cart, merchantId } = useMerchantCart();
  const { cartItems, failure, isLoaded } = cart;
  const { busy, isBusy, run } = useOneAtATime();

  const handleClearAll = async (dialogOrigin: DialogOrigin) => {
    const origin = { ...dialogOrigin, actionName: '清空购物车' };
    const isSure = await showConfirm(origin, '确认清空', '确定要清空购物车吗？', {
      yes: '清空',
      no: '取消',
      isDestructive: true,
    });
    // `removeAllItems` also drops lines that were never sent. A refused removal still counts as
    // success if the cart is empty when loaded again, so no error appears then.
    if (isSure) checkCartChangeOrShowError(await cart.removeAllItems(), origin);
  };
  const handleRemove = async ({ id, name }: TerminalCartItem, dialogOrigin: DialogOrigin) => {
    const origin = { ...dialogOrigin, actionName: `「${name}」` };
    const isSure = await showConfirm(origin, '确认删除', `确定要删除 ${name} 吗？`, {
      yes: '删除',
      no: '取消',
      isDestructive: true,
    });
    if (isSure) checkCartChangeOrShowError(await cart.removeFromCart(id), origin);
  };
  // Runs outside `run`, so quick taps aren't held back, and therefore creates its own dialog
  // origin. The cart shows each new quantity at once. If taps to 3, 4 and 5 are all still queued,
  // 3 and 4 end as successes without a request and 5 is sent. A quantity of 0 removes the line
  // without asking.
  const handleQuantityChange = async ({ id, name }: TerminalCartItem, quantity: number) => {
    const origin = { ...createDialogOrigin(), actionName: `「${name}」` };
    checkCartChangeOrShowError(await cart.updateQuantity(id, quantity), origin);
  };
  // Waits for unsent changes first, so that the user pays for what the server has in the cart.
  const handleCheckout = async () => {
    // Stops if a change failed or another user signed in during the wait. The focus check matters
    // because the user may have left this screen meanwhile, and would otherwise be pulled into the
    // checkout.
    if (!(await cart.waitForChanges()) || !navigation.isFocused()) return;
    // `cartItems` still holds the lines from the render in which the button was pressed. Reading
    // the store after the wait gives the current ones, and the total is computed from the same
    // lines.
    const lines = cart.getCurrentItems();
    if (lines.length > 0) navigation.navigate('TerminalCheckout', { cartItems: lines, total: getTotalPrice(lines) });
  };

  // The result can be ignored, because a failed load puts its message into the store as `failure`.
  const reload = () => void cart.loadCartFromApi();
  // A failed first load leaves `isLoaded` false, so the full error page replaces the skeleton.
  // Once a load has succeeded or lines exist, a failure appears as a card above the content
  // instead.
  const isFirstLoad = merchantId !== undefined && !isLoaded && cartItems.length === 0;
  /** If the merchant account can't be loaded, the items that the user has added are still shown. */
  const known = cartItems.length > 0 ? cartItems : account.data;
  return (
    <Screen
      header={
        <ScreenHeader
          title="购物车"
          right={
            cartItems.length > 0 && <HeaderLink label="清空" disabled={busy} onPress={() => void run(handleClearAll)} />
          }
        />
      }
      footer={
        cartItems.length > 0 && (
          <TotalBar
            total={cart.getCartTotal()}
            label={`结算 (${cart.getCartCount()})`}
            busy={isBusy(CHECKOUT_TASK)}
            onPress={() => void run(CHECKOUT_TASK, handleCheckout)}
          />
        )
      }
    >
      <LoadableContent screenData={{ ...account, data: known }} skeleton={<CardsSkeleton />}>
        {() =>
          isFirstLoad ? (
            failure ? (
              <ErrorState message={failure} onRetry={reload} />
            ) : (
              <CardsSkeleton />
            )
          ) : (
            <>
              {failure && <ErrorCard message={failure} onRetry={reload} />}
              {cartItems.length === 0 && (
                <EmptyState title="购物车是空的" action={{ label: '去购物', onPress: navigation.goBack }} />
              )}
              {cartItems.map((line) => (
                <Card key={line.id} style={styles.line}>
                  <ProductRow
                    name={line.name}
                    picture={getDisplayableImageUrl(line.image)}
                    spec={line.specLabel}
                    price={line.price}
                    cornerButton={
                      <IconButton
                        name="xshanchu"
                        size={20}
                        color="textSoft"
                        label={`删除${line.name}`}
                        style={styles.bin}
                        onPress={() => void run(line.id, (origin) => handleRemove(line, origin))}
                      />
                    }
                    endContent={
                      <Stepper
                        label={line.name}
                        min={0}
                        value={line.quantity}
                        onChange={(quantity) => void handleQuantityChange(line, quantity)}
                      />
                    }
                  />
                </Card>
              ))}
            </>
          )
        }
      </LoadableContent>
    </Screen>
  );
}

const styles = StyleSheet.create({
  line: { paddingVertical: space.m, paddingRight: space.s },
  // Moves the button up into the padding of the card, next to the first line of the name.
  bin: { marginTop: -space.s },
});
