import { useEffect } from 'react';
import { useSharedValue } from '#/kit/sharedValue';
import {
  type NotificationPermissionState,
  notificationPermissionState,
  refreshNotificationPermissionState,
} from '#/notify/notificationPermission';

/** Undefined until it is known. All views that use it change together. */
export function useNotificationPermission(): NotificationPermissionState | undefined {
  useEffect(() => {
    if (notificationPermissionState.get() === undefined) void refreshNotificationPermissionState();
  }, []);
  return useSharedValue(notificationPermissionState);
}
