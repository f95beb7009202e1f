import { updateUserDocument } from '#/account/admin/updateUserDocument';
import { watchProfessions } from '#/data/businessQueries';
import { useWatch } from '#/data/useWatch';
import { OptionRow } from '#/kit/controls/OptionRow';
import { Card } from '#/kit/frames/Card';
import { professionsOfBusiness } from '#/model/profession';
import type { UserRecord } from '#/model/user';
import { union, without } from '#/model/writes';
import { ProfessionSearchField } from '#/settings/professions/ProfessionSearchField';
import styles from './AccountProfessionsCard.module.css';

/** The trades of a business, which only administrators take away. */
export function AccountProfessionsCard({ account }: { account: UserRecord }) {
  const templates = useWatch(watchProfessions, []).value ?? [];
  const change = (meslekler: unknown, done: string) =>
    updateUserDocument(account.id, { meslekler }, done, 'Olmadı: ');
  return (
    <Card title="Meslekler">
      <ProfessionSearchField
        professions={templates}
        selected={new Set(account.meslekler)}
        onSelected={(id) => void change(union(id), 'Meslek eklendi.')}
        placeholder="Meslek ekle: klima, kombi, güven…"
      />
      <div className={styles.rows}>
        {professionsOfBusiness(templates, account).map(({ id, ad, turler }) => (
          <OptionRow
            key={id}
            kind="switch"
            label={ad}
            detail={turler.join(', ')}
            on
            onChanged={() => void change(without(id), `${ad} kapatıldı.`)}
          />
        ))}
      </div>
    </Card>
  );
}
