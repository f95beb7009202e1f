import { toLowerCaseTr } from '#/kit/text/turkish';
import { departmentLabel } from '#/model/departments';

/** Who gives appointments, after whoever else is named: "Burak Tan, planlama / ofis, müdür ya da mühendis". */
export function appointmentGiversText(first = ''): string {
  const duties = ['ofis', 'mudur', 'muhendis'].map((duty) => toLowerCaseTr(departmentLabel(duty)));
  const givers = first ? [first, ...duties] : duties;
  return `${givers.slice(0, -1).join(', ')} ya da ${givers.at(-1)}`;
}
