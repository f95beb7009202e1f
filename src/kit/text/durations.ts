/** "45 dk", "1 sa 30 dk", "2 sa" */
export function formatMinutesShort(minutes: number): string {
  if (minutes < 60) return `${minutes} dk`;
  const rest = minutes % 60;
  const hours = `${Math.trunc(minutes / 60)} sa`;
  return rest === 0 ? hours : `${hours} ${rest} dk`;
}

/** As planned durations are said: "45 dk", "1,5 sa", "2 sa 15 dk" */
export const formatDurationMinutes = (minutes: number) =>
  minutes >= 60 && minutes % 60 === 30 ? `${Math.trunc(minutes / 60)},5 sa` : formatMinutesShort(minutes);

/** "01:05", also for the minutes of a day as hours and minutes. */
export function formatMinutesSeconds(seconds: number): string {
  const twoDigits = (value: number) => String(value).padStart(2, '0');
  return `${twoDigits(Math.trunc(seconds / 60))}:${twoDigits(seconds % 60)}`;
}

/** How often a contract visits or charges: "6 aylık", "yıllık", "2 yıllık" */
export function monthsPeriodLabel(months: number): string {
  if (months === 12) return 'yıllık';
  return months % 12 === 0 ? `${months / 12} yıllık` : `${months} aylık`;
}

/** Warranties and maintenance: "Yok", "18 ay", "1 yıl" */
export function formatMonthsPeriod(months: number): string {
  if (months < 1) return 'Yok';
  return months % 12 === 0 ? `${months / 12} yıl` : `${months} ay`;
}
