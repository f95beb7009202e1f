type Picture = Pick<HTMLVideoElement, 'videoWidth' | 'videoHeight' | 'clientWidth' | 'clientHeight'>;
type Frame = Pick<HTMLElement, 'offsetWidth' | 'offsetHeight'>;

export interface SeenCode {
  rawValue: string;
  /** In the picture's own pixels. */
  cornerPoints: readonly { x: number; y: number }[];
}

/**
 * The code whose middle lies in the frame; of several the one nearest to the frame's own. The frame stands in the middle
 * of the picture, which fills its place. Where a reader tells no corners its first code is taken.
 */
export function codeInFrame(codes: readonly SeenCode[], picture: Picture, frame: Frame): string | undefined {
  const { videoWidth, videoHeight, clientWidth, clientHeight } = picture;
  const scale = Math.max(clientWidth / videoWidth, clientHeight / videoHeight);
  const seen = codes.map(({ rawValue, cornerPoints }) => {
    const fromMiddle = (axis: 'x' | 'y', size: number) =>
      cornerPoints.reduce((sum, corner) => sum + (corner[axis] - size / 2) / cornerPoints.length, 0) * scale;
    return {
      code: rawValue.trim(),
      right: fromMiddle('x', videoWidth),
      down: fromMiddle('y', videoHeight),
    };
  });
  const inFrame = seen.filter(
    ({ code, right, down }) =>
      code && Math.abs(right) <= frame.offsetWidth / 2 && Math.abs(down) <= frame.offsetHeight / 2,
  );
  return inFrame.sort((a, b) => Math.hypot(a.right, a.down) - Math.hypot(b.right, b.down))[0]?.code;
}
