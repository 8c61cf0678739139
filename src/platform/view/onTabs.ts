/** Whether somebody who goes by keys stands on a tab. Phones don't tell where those are who hear the screen. */
export const useOnTabs = (): boolean => false;
