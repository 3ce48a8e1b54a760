/** Whether somebody could guess it: too short, one digit again and again, or digits in their order. */
export const isWeak = (password: string): boolean =>
  password !== '' && (password.length < 6 || /^(\d)\1*$/.test(password) || '01234567890'.includes(password));
