/** Up to the first space, but names such as «عبد الرحمن» are no name without their second word. */
export const firstNameOf = (fullName: string | null | undefined) =>
  fullName?.trim().match(/^(?:(?:عبد|أبو) +)?\S+/)?.[0]
