#pragma once

namespace FileSizeUtil {

std::string FormatFileSize(int64_t size);  // 1023B, 1.5KB, 20.0MB, 1.00GB

}  // namespace FileSizeUtil
