/**
 * Stores unfinished forms for this browser tab only. They survive a reload, but somebody who uses the browser later
 * can't read them. Writes at once, because a page that is being closed doesn't wait.
 */
export const unfinishedFormStorage = {
  getItem: async (name: string): Promise<string | null> => sessionStorage.getItem(name),
  setItem: async (name: string, text: string): Promise<void> => sessionStorage.setItem(name, text),
  removeItem: async (name: string): Promise<void> => sessionStorage.removeItem(name),
};
