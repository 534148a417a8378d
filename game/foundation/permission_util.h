#pragma once

// What the player allows the app to do. The requests answer whether it is granted.
namespace PermissionUtil {

bool HasPermissionForNotification();
Answer<bool> RequestPermissionForNotification(), RequestPermissionForNotificationIfNeeded();

bool HasPermissionForWriteExternalStorage();
Answer<bool> RequestPermissionForWriteExternalStorage(), RequestPermissionForWriteExternalStorageIfNeeded();

}  // namespace PermissionUtil
