/*
 * Prepares a campaign's share content on request and then shows it in a sheet. The options go
 * through `talentShareChooser` inside `run`, and the result is stored before the sheet opens.
 * Until the first success `sheet` is undefined, and a failure ends in an alert naming the
 * campaign.
 */
import { useState } from 'react';

import { ShareSheet } from '../../../components/layers/ShareSheet';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import { showAlert } from '../../../platform/alerts/dialogs';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { talentShareChooser, type DrTalentShareOptions, type TalentShareChooser } from './talentShareChooser';

/** Lets a screen share a campaign: `sheet` stands among what it draws. */
export function useTalentShare() {
  const navigation = useAppNavigation();
  const { busy: preparing, run } = useOneAtATime();
  const [chooser, setChooser] = useState<TalentShareChooser>();
  const [open, setOpen] = useState(false);

  const presentDrTalentShareChooser = (options: DrTalentShareOptions) =>
    run(async (origin) => {
      try {
        const next = await talentShareChooser(options);
        // Whoever has gone on meanwhile has other things before them.
        if (!navigation.isFocused()) return;
        setChooser(next);
        setOpen(true);
      } catch {
        showAlert({ ...origin, actionName: `分享「${options.headline}」` }, '分享失败', '请稍后重试');
      }
    });

  // Closing changes `open` but keeps `chooser`, so the sheet stays mounted with its content while
  // it hides.
  return {
    preparing,
    presentDrTalentShareChooser,
    sheet: chooser && <ShareSheet visible={open} onClose={() => setOpen(false)} {...chooser} />,
  };
}
