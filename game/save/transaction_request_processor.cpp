#include "game/save/transaction_request_processor.h"

#include "game/server/backend_extension.h"

namespace {
constexpr auto UnknownFailure = "Transaction failed due to unknown error.";

// Sends the calls in transactions and collects the answers; at once when they cannot wait.
Task<std::vector<ServerResult>> Send(std::vector<RowCall> calls, bool isAsync,
                                     Reply (*send)(const std::vector<RowCall>&)) {
  std::vector<Reply> replies;
  std::vector<ServerResult> results;
  for (size_t i = 0; i < calls.size(); i += TransactionRequestProcessor::MaxNumBackendTransaction) {
    auto end = std::min(calls.size(), i + TransactionRequestProcessor::MaxNumBackendTransaction);
    replies.push_back(send({calls.begin() + i, calls.begin() + end}));
    if (!isAsync) replies.back().Wait();
  }
  for (auto& reply : replies) results.push_back(co_await reply);
  co_return results;
}
}  // namespace

void TransactionRequestProcessor::Request::Fail(const std::string& message) const {
  if (Saved) Saved->Give(SaveResult{false, message});
  if (Loaded) Loaded->Give(LoadResult{false, message});
}

Answer<SaveResult> TransactionRequestProcessor::Save(std::vector<SavePayload> payloads, bool isAsync) {
  Answer<SaveResult> saved;
  (isAsync ? _pendingAsync : _pending).push_back({.Payloads = std::move(payloads), .Saved = saved});
  return saved;
}

Answer<LoadResult> TransactionRequestProcessor::Load(std::vector<std::string> tableNames, bool isAsync) {
  Answer<LoadResult> loaded;
  (isAsync ? _pendingAsync : _pending).push_back({.TableNames = std::move(tableNames), .Loaded = loaded});
  return loaded;
}

void TransactionRequestProcessor::Tick() {
  if (_isProcessing) return;
  bool isAsync = _pending.empty();
  auto& queue = isAsync ? _pendingAsync : _pending;
  if (queue.empty()) return;
  bool isWriting = std::ranges::any_of(queue, [](auto& request) { return request.Saved.has_value(); });
  _inFlight = TakeOut(queue, isWriting);
  _isProcessing = true;
  StartRoutine("Batch", isWriting ? Write(isAsync) : Read(isAsync));
}

TransactionRequestProcessor::Requests TransactionRequestProcessor::TakeOut(Requests& queue, bool isWriting) {
  Requests taken, rest;
  for (auto& request : queue) (request.Saved.has_value() == isWriting ? taken : rest).push_back(std::move(request));
  queue = std::move(rest);
  return taken;
}

std::string TransactionRequestProcessor::MessageOf(const std::vector<ServerResult>& results) {
  for (auto& result : results)
    if (!result.IsSuccess) return BackendExtension::ToResultString(result);
  return UnknownFailure;
}

Task<> TransactionRequestProcessor::Write(bool isAsync) {
  OrderedMap<std::string, SavePayload> payloads;  // the latest of each table
  for (auto& request : _inFlight)
    for (auto& payload : request.Payloads) payloads[payload.TableName] = payload;
  std::vector<RowCall> calls;
  for (auto& [table, payload] : payloads)
    calls.push_back({table, payload.RowInDate, GameServer::UserRow(), payload.DataToSave});

  auto results = co_await Send(calls, isAsync, GameServer::Write);
  SaveResult saved{std::ranges::all_of(results, &ServerResult::IsSuccess)};
  auto table = payloads.begin();
  for (auto& result : results)
    for (auto& row : result.Data.value("Responses", Json::array()))
      if (table != payloads.end()) saved.RowInDates[(table++)->first] = row.value("inDate", "");
  if (!saved.IsSuccess) saved = {false, MessageOf(results)};
  _isProcessing = false;
  for (auto& request : std::exchange(_inFlight, {})) request.Saved->Give(saved);
}

Task<> TransactionRequestProcessor::Read(bool isAsync) {
  OrderedMap<std::string, LoadPayload> payloads;
  std::vector<RowCall> calls;
  for (auto& request : _inFlight)
    for (auto& table : request.TableNames)
      if (payloads.emplace(table).second) calls.push_back({.Table = table, .OwnerId = GameServer::UserRow()});

  auto results = co_await Send(calls, isAsync, GameServer::Read);
  auto payload = payloads.begin();
  for (auto& result : results)
    for (auto& row : result.Data.value("Responses", Json::array()))
      if (payload != payloads.end()) {
        payload->second = {payload->first, row, row.is_object() ? row.value("inDate", "") : ""};
        ++payload;
      }
  _isProcessing = false;
  auto requests = std::exchange(_inFlight, {});
  if (payload != payloads.end() || !std::ranges::all_of(results, &ServerResult::IsSuccess)) {
    bool isNewPlayer = std::ranges::any_of(results, BackendExtension::IsGameInfoNotFound);
    for (auto& request : requests) request.Fail(isNewPlayer ? GameInfoNotFound : MessageOf(results));
    co_return;
  }
  for (auto& request : requests) {
    LoadResult loaded{true};
    for (auto& table : request.TableNames) loaded.Payloads.push_back(payloads.at(table));
    request.Loaded->Give(std::move(loaded));
  }
}

void TransactionRequestProcessor::Dispose() {
  StopRoutines();  // an answer that comes after this is nobody's
  _isProcessing = false;
  for (auto queue : {&_inFlight, &_pending, &_pendingAsync})
    for (auto& request : std::exchange(*queue, {})) request.Fail("Request dropped");
}
