#pragma once

// Permissions that the player gives the app. The requests return whether the permission is granted.
namespace PermissionUtil {

bool HasPermissionForNotification();
Answer<bool> RequestPermissionForNotification();
Answer<bool> RequestPermissionForNotificationIfNeeded();

bool HasPermissionForWriteExternalStorage();
Answer<bool> RequestPermissionForWriteExternalStorage();
Answer<bool> RequestPermissionForWriteExternalStorageIfNeeded();

}  // namespace PermissionUtil
