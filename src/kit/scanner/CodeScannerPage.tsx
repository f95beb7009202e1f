import Button from '@mui/material/Button';
import IconButton from '@mui/material/IconButton';
import Tooltip from '@mui/material/Tooltip';
import { useEffect, useRef, useState } from 'react';
import { TopBar } from '#/kit/frames/TopBar';
import { usePage } from '#/kit/pages/usePage';
import { repeatGuard } from '#/kit/scanner/repeatGuard';
import type { CodeScannerProps } from '#/kit/scanner/scanCode';
import { isPhone } from '#/platform/isPhone';
import { openAppSettings } from '#/platform/permissions';
import { type NoCamera, type Scanning, startScanning } from '#/platform/scanner';
import IconTorch from '~icons/ic/round-flashlight-on';
import IconNoCamera from '~icons/ic/round-no-photography';
import styles from './CodeScannerPage.module.css';

/** Closes with the first code; with `onCode` it stays open and counts. */
export function CodeScannerPage({ onCode }: CodeScannerProps) {
  const { close } = usePage<string>();
  const video = useRef<HTMLVideoElement>(null);
  const frame = useRef<HTMLDivElement>(null);
  const [scanning, setScanning] = useState<Scanning | NoCamera>();
  const [taken, setTaken] = useState({ count: 0, message: '' });

  useEffect(() => {
    const isNew = repeatGuard();
    const started = startScanning(video.current!, frame.current!, (code) => {
      if (!onCode) return close(code);
      if (!isNew(code, Date.now())) return;
      const message = onCode(code);
      setTaken(({ count }) => ({ count: count + 1, message }));
    });
    started.then(setScanning);
    return () => {
      void started.then((scan) => (typeof scan === 'object' ? scan.stop() : undefined));
    };
  }, [onCode, close]);

  const toggleTorch = typeof scanning === 'object' ? scanning.toggleTorch : undefined;
  return (
    <>
      <TopBar
        title={onCode ? 'Barkodla say' : 'Barkod okut'}
        pageWidth="100%"
        actions={
          toggleTorch && (
            <Tooltip title="Fener">
              <IconButton color="inherit" onClick={toggleTorch}>
                <IconTorch />
              </IconButton>
            </Tooltip>
          )
        }
      />
      <div className={styles.camera}>
        {typeof scanning === 'string' ? (
          <CameraError why={scanning} />
        ) : (
          <>
            <video ref={video} className={styles.picture} playsInline muted />
            <div ref={frame} className={styles.frame} />
            <p className={styles.hint}>Barkodu çerçevenin içine getir.</p>
            {taken.message && (
              <p className={styles.message} role="status">
                {taken.message}
              </p>
            )}
          </>
        )}
        {onCode && (
          <Button variant="contained" className={styles.done} onClick={() => close()}>
            {taken.count > 0 ? `Bitti · ${taken.count} okutma` : 'Bitti'}
          </Button>
        )}
      </div>
    </>
  );
}

const reasons: Record<NoCamera, string> = {
  refused: 'Barkod okutmak için kamera izni gerekli.',
  needsHttps: 'Tarayıcı kamerayı yalnızca https ile başlayan adreste açıyor. Elle yazabilirsin.',
  failed: 'Kamera açılamadı.',
};

function CameraError({ why }: { why: NoCamera }) {
  const isRefused = why === 'refused';
  return (
    <div className={styles.error} role="alert">
      {isRefused && <IconNoCamera width={44} height={44} aria-hidden />}
      {reasons[why]}
      {isRefused &&
        (isPhone() ? (
          <Button variant="contained" onClick={openAppSettings}>
            Ayarları aç
          </Button>
        ) : (
          <span>Adres çubuğundaki kilit simgesinden açabilirsin.</span>
        ))}
    </div>
  );
}
