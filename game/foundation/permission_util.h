#pragma once

// What the player allows the app to do. The requests answer whether it is granted.
namespace PermissionUtil {

bool HasPermissionForNotification();
Answer<bool> RequestPermissionForNotification();
Answer<bool> RequestPermissionForNotificationIfNeeded();

bool HasPermissionForWriteExternalStorage();
Answer<bool> RequestPermissionForWriteExternalStorage();
Answer<bool> RequestPermissionForWriteExternalStorageIfNeeded();

}  // namespace PermissionUtil
