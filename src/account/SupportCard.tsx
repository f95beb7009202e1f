import { useBusiness, useCurrentUser } from '#/account/appState';
import { contactSupportOnWhatsApp } from '#/account/support';
import { LabelledAction } from '#/kit/controls/LabelledAction';
import { Card } from '#/kit/frames/Card';
import styles from './SupportCard.module.css';

export function SupportCard() {
  const person = useCurrentUser();
  const business = useBusiness();
  return (
    <Card title="Destek">
      <p className={styles.text}>Bir şey çalışmazsa ya da önerin varsa WhatsApp'tan yaz.</p>
      <div>
        <LabelledAction
          label="WhatsApp destek"
          onPressed={() => contactSupportOnWhatsApp(person, business)}
        />
      </div>
    </Card>
  );
}
