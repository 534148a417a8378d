#include "game/server/account_questions.h"

#include "game/save/models/cafe_data_model.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/models/user_data_model.h"
#include "game/server/backend_extension.h"

namespace {

// The remains of a row that cannot be parsed say nothing about what the player had.
bool IsReadable(const Json& row) {
  auto mark = row.find(DamagedRowMark);
  return mark == row.end() || !mark->is_string();
}

// An account without a save has the tables of a new player.
template <class Table>
Task<std::shared_ptr<Table>> ReadTable(AccountType type, std::string token) {
  auto table = std::make_shared<Table>();
  auto result = co_await GameServer::ReadOf(type, token, EnumName(table->TableName()));
  if (!result.IsSuccess) throw std::runtime_error("the account's cafe: " + BackendExtension::ToResultString(result));
  for (auto& row : result.Data.at("rows")) {
    if (!IsReadable(row)) throw std::runtime_error("the account's cafe is damaged: " + EnumName(table->TableName()));
    table->Construct(row);
  }
  co_return table;
}

}  // namespace

Task<CafeOfAccount> CafeOfAccount::Read(AccountType type, std::string token) {
  auto user = co_await ReadTable<UserDataModel>(type, token);
  auto cafes = co_await ReadTable<CafeDataModel>(type, token);
  auto resources = co_await ReadTable<ResourceDataModel>(type, token);
  co_return CafeOfAccount{CafeSummary(*cafes, *resources, *user), user->Version};
}
