/**
 * A reload of the page leaves this alone, and nobody who opens the browser later can read it. It stores at once: a page
 * that goes waits for nothing.
 */
export const unfinishedStorage = {
  getItem: async (name: string): Promise<string | null> => sessionStorage.getItem(name),
  setItem: async (name: string, text: string): Promise<void> => sessionStorage.setItem(name, text),
  removeItem: async (name: string): Promise<void> => sessionStorage.removeItem(name),
};
