/**
 * A list as "Parça Kodu=kod; Adedi=miktar": each column's name with what stands below it, which is also the role that
 * it is to get. What has no role, such as "gün", is to be left alone.
 */
export function listOf<Role extends string>(
  line: string,
  cells: Readonly<Record<string, readonly string[]>>,
  labels: Readonly<Record<Role, string>>,
): { table: string[][]; roles: (Role | 'kullanma')[] } {
  const columns = line.split('; ').map((column) => column.split('=') as [name: string, held: string]);
  const rows = Object.values(cells)[0]!.map((_, row) => columns.map(([, held]) => cells[held]![row]!));
  return {
    table: [columns.map(([name]) => name), ...rows],
    roles: columns.map(([, held]) => (held in labels ? (held as Role) : 'kullanma')),
  };
}
