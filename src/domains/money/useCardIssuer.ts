import { useState } from 'react';

import { apiService } from '../../api/ApiService';
import { readText } from '../../api/core/fields';
import { useLatest } from '../../hooks/useLatest';

const FEWEST_DIGITS = 6;
/** After the last digit; people type a number in one go. */
const PAUSE_MS = 500;

/**
 * The bank of an account: typed, picked, or told by the card's number. The last of these counts, however late an
 * answer comes.
 */
export function useCardIssuer(onChange: () => void) {
  const [bankName, setBankName] = useState('');
  const [recognised, setRecognised] = useState(false);
  /** What is being looked up. */
  const [digits, setDigits] = useState<string>();

  const { loading } = useLatest(
    digits,
    async (isCurrent) => {
      const { success, data } = await apiService.getBankCardBin(digits!);
      const found = success ? readText(data?.bankName) : '';
      if (!isCurrent() || !found) return;
      setBankName(found);
      setRecognised(true);
      onChange();
    },
    PAUSE_MS,
  );

  return {
    bankName,
    recognised,
    running: digits !== undefined && loading,
    /** For a bank that was typed or picked. */
    choose: (name: string) => {
      setDigits(undefined);
      setRecognised(false);
      setBankName(name);
      onChange();
    },
    /** For each change of the card's number. */
    lookUp: (cardNumber: string) => {
      const typed = cardNumber.replace(/\D/g, '');
      const isLongEnough = typed.length >= FEWEST_DIGITS;
      setRecognised(false);
      setDigits(isLongEnough ? typed : undefined);
      if (isLongEnough) setBankName('');
    },
  };
}
