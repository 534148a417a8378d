#include "game/foundation/permission_util.h"

namespace {

const std::string kNotification = "android.permission.POST_NOTIFICATIONS";
const std::string kWriteExternalStorage = "android.permission.WRITE_EXTERNAL_STORAGE";

Task<bool> Ask(std::string permission) { co_return co_await Device::Ask(permission) == Permission::Granted; }
Answer<bool> Request(const std::string& permission) { return Begin(Ask(permission)); }
Answer<bool> RequestIfNeeded(const std::string& permission) {
  return Device::Has(permission) ? Given(true) : Request(permission);
}

}  // namespace

namespace PermissionUtil {

bool HasPermissionForNotification() { return Device::Has(kNotification); }
Answer<bool> RequestPermissionForNotification() { return Request(kNotification); }
Answer<bool> RequestPermissionForNotificationIfNeeded() { return RequestIfNeeded(kNotification); }

bool HasPermissionForWriteExternalStorage() { return Device::Has(kWriteExternalStorage); }
Answer<bool> RequestPermissionForWriteExternalStorage() { return Request(kWriteExternalStorage); }
Answer<bool> RequestPermissionForWriteExternalStorageIfNeeded() { return RequestIfNeeded(kWriteExternalStorage); }

}  // namespace PermissionUtil
