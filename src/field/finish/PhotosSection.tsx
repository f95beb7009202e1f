/*
 * Shows the photos of the finished work as tiles and offers to take another while there is room.
 * The photos come from the form, their states and all actions from `useFinishPhotos`, and the two
 * lists are matched by position.
 */
import { mostJobPhotos } from '#/data/photos/takeJobPhoto';
import type { FinishPhoto } from '#/field/finish/finishForm';
import type { MissingPart } from '#/field/finish/finishState';
import { PhotoTile, TakePhotoTile } from '#/field/finish/PhotoTile';
import type { useFinishPhotos } from '#/field/finish/useFinishPhotos';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import styles from './PhotosSection.module.css';

interface PhotosSectionProps {
  photos: readonly FinishPhoto[];
  actions: ReturnType<typeof useFinishPhotos>;
}

export function PhotosSection({ photos, actions }: PhotosSectionProps) {
  // Only an empty list is marked: one photo is enough here, whatever its upload says.
  const missing: MissingPart | undefined = photos.length === 0 ? 'foto' : undefined;
  return (
    <section className={styles.section} data-missing={missing}>
      <SectionHeading title="Fotoğraflar" />
      <div className={styles.tiles}>
        {photos.map((photo, index) => {
          // `states` must have one entry per photo, in the same order; JobFinishScreen hands the
          // same `form.photos` to the hook and to this section.
          const state = actions.states[index]!;
          return (
            <PhotoTile
              // Drawn anew once the phone has found its copy.
              key={`${photo.id} ${state === 'yukleniyor'}`}
              path={photo.yol}
              label={`${index + 1}. fotoğraf`}
              state={state}
              onRetry={() => actions.retry(photo)}
              onRemove={() => actions.remove(photo)}
            />
          );
        })}
        {photos.length < mostJobPhotos && <TakePhotoTile onTap={actions.addJobPhoto} />}
      </div>
    </section>
  );
}
