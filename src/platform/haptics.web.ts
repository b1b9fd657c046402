/**
 * In the browser a press gets no tap: this does nothing.
 */
export function lightTap() {}
