import { AppText } from '../base/AppText';

/** The mark of a rating, always five; the number beside it tells the score. One text: a long list draws it often. */
export const Stars = () => (
  <AppText aria-hidden kind="small" color="star">
    ★★★★★
  </AppText>
);
