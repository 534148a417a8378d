/*
 * Tests and requests two Android permissions, for notifications and for writing to external
 * storage. The public functions only choose the permission; `Request` asks each time it is called,
 * while `RequestIfNeeded` first looks whether it is granted.
 */
#include "game/foundation/permission_util.h"

namespace {

const std::string Notification = "android.permission.POST_NOTIFICATIONS";
const std::string WriteExternalStorage = "android.permission.WRITE_EXTERNAL_STORAGE";

// The text is taken by value because the coroutine can outlast the caller's string while it waits
// for the answer.
Task<bool> Ask(std::string permission) { co_return co_await Device::Ask(permission) == Permission::Granted; }
Answer<bool> Request(const std::string& permission) { return Begin(Ask(permission)); }
Answer<bool> RequestIfNeeded(const std::string& permission) {
  // A granted permission is answered with true without asking.
  return Device::Has(permission) ? Given(true) : Request(permission);
}

}  // namespace

namespace PermissionUtil {

bool HasPermissionForNotification() { return Device::Has(Notification); }
Answer<bool> RequestPermissionForNotification() { return Request(Notification); }
Answer<bool> RequestPermissionForNotificationIfNeeded() { return RequestIfNeeded(Notification); }

bool HasPermissionForWriteExternalStorage() { return Device::Has(WriteExternalStorage); }
Answer<bool> RequestPermissionForWriteExternalStorage() { return Request(WriteExternalStorage); }
Answer<bool> RequestPermissionForWriteExternalStorageIfNeeded() { return RequestIfNeeded(WriteExternalStorage); }

}  // namespace PermissionUtil
