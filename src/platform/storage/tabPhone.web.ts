/** Holds the number of this tab's phone while the page reloads. */
const RELOADED_PHONE_KEY = 'phone';

/** How long a reloaded tab waits for its own number, which the browser may still reserve for the page before. */
const RELOAD_TIMEOUT_MS = 5_000;

/**
 * Each browser tab is a phone of its own: one tab can be a customer, and another the merchant. Returns the lowest
 * number that no other open tab has. When a tab is closed, the next new tab takes its number, and finds its data,
 * including the signed-in user.
 */
async function choosePhone(): Promise<number> {
  const previousPhone = Number(sessionStorage.getItem(RELOADED_PHONE_KEY));
  sessionStorage.removeItem(RELOADED_PHONE_KEY);
  // Browsers have locks only on HTTPS pages and on localhost. Elsewhere, all tabs are the same phone.
  if (!isSecureContext) return 1;
  if (previousPhone && (await reserve(previousPhone, { signal: AbortSignal.timeout(RELOAD_TIMEOUT_MS) }))) {
    return previousPhone;
  }
  for (let phone = 1; ; phone += 1) if (await reserve(phone, { ifAvailable: true })) return phone;
}

/** Returns whether the number is now reserved for this tab. The browser releases it when the tab is closed or crashes. */
const reserve = (phone: number, options: LockOptions) =>
  new Promise<boolean>((resolve) => {
    const hold = (lock: Lock | null) => {
      resolve(lock !== null);
      return lock && new Promise(() => {});
    };
    navigator.locks.request(`phone ${phone}`, options, hold).catch(() => resolve(false));
  });

const chosenPhone = choosePhone();

// Store the number only while the page reloads: a duplicated tab copies the tab's storage, and must become a new phone.
void chosenPhone.then((phone) =>
  addEventListener('pagehide', () => sessionStorage.setItem(RELOADED_PHONE_KEY, String(phone))),
);

/** Everything that this tab stores begins with this prefix. The first phone has none. */
export const storagePrefix: Promise<string> = chosenPhone.then((phone) => (phone === 1 ? '' : `${phone}:`));
