// oxlint-disable-next-line unicorn/require-module-specifiers -- a phone has its code at hand: there is no time to win
export {};
