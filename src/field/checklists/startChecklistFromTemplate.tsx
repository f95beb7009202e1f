import { type ChecklistTemplate, readyChecklistTemplates } from '#/field/checklists/readyChecklistTemplates';
import { checklistEditorPage } from '#/field/pages';
import { SheetFrame } from '#/kit/dialogs/DialogFrame';
import { SheetAction } from '#/kit/dialogs/SheetAction';
import { openDialog, pushScreen } from '#/kit/pages/pageStack';
import IconChecklist from '~icons/ic/baseline-checklist';
import IconAdd from '~icons/ic/round-add';

/** Nothing is stored until the editor saves. */
export async function startChecklistFromTemplate(): Promise<void> {
  const chosen = await openDialog(TemplateSheet, {});
  if (chosen)
    await pushScreen(checklistEditorPage, {
      list: { id: '', ad: chosen.ad, maddeler: [...chosen.maddeler] },
    });
}

const emptyList: ChecklistTemplate = { ad: 'Yeni kontrol listesi', maddeler: [] };

function TemplateSheet({ close }: { close: (chosen?: ChecklistTemplate) => void }) {
  return (
    <SheetFrame title="Hazır şablon">
      {readyChecklistTemplates.map((template) => (
        <SheetAction
          key={template.ad}
          icon={IconChecklist}
          label={template.ad}
          detail={`${template.maddeler.length} madde`}
          onTap={() => close(template)}
        />
      ))}
      <SheetAction icon={IconAdd} label="Boş liste" onTap={() => close(emptyList)} />
    </SheetFrame>
  );
}
