import { useLayoutEffect, useRef } from 'react';
import type { PhotoBytes } from '#/data/photos/usePhotoBytes';

interface PhotoImageProps {
  bytes: PhotoBytes;
  label: string;
  className?: string | undefined;
}

/** A photo that is in the phone's memory. */
export function PhotoImage({ bytes, label, className }: PhotoImageProps) {
  const picture = useRef<HTMLImageElement>(null);
  useLayoutEffect(() => {
    const address = URL.createObjectURL(new Blob([bytes], { type: 'image/jpeg' }));
    picture.current!.src = address;
    return () => URL.revokeObjectURL(address);
  }, [bytes]);
  return <img ref={picture} className={className} alt={label} draggable={false} />;
}
