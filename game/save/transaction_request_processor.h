#pragma once

#include "services/game_server.h"

struct SavePayload {
  std::string TableName;
  Json DataToSave;
  std::string RowInDate;  // empty: a new row
};
struct SaveResult {
  bool IsSuccess = false;
  std::string Message;                              // empty on success
  OrderedMap<std::string, std::string> RowInDates;  // by table
};
struct LoadPayload {
  std::string TableName;
  Json LoadedData;
  std::string RowInDate;
};
struct LoadResult {
  bool IsSuccess = false;
  std::string Message;
  std::vector<LoadPayload> Payloads;
};

// All requests for the server's rows go through this queue. Once a frame it takes all waiting writes, or else all
// reads, merges those of the same table, and sends them in transactions of up to 10 tables. The next batch waits until
// all are answered. A batch of writes is stored completely or not at all, whatever its size and whenever the game ends.
class TransactionRequestProcessor : public Component {
 public:
  static constexpr int MaxNumBackendTransaction = 10;
  static constexpr auto GameInfoNotFound = "gameInfoNotFound";

  Answer<SaveResult> Save(std::vector<SavePayload> payloads, bool isAsync);
  Answer<LoadResult> Load(std::vector<std::string> tableNames, bool isAsync);
  void Tick();
  void SendNow();  // without waiting for the next frame; unanswered requests are sent again
  bool IsProcessing() const { return _isProcessing; }
  void Dispose();  // all waiting and unanswered requests fail

 private:
  struct Request {
    std::vector<SavePayload> Payloads;
    std::vector<std::string> TableNames;
    std::optional<Answer<SaveResult>> Saved;
    std::optional<Answer<LoadResult>> Loaded;
    bool IsAsync = false;
    void Fail(const std::string& message) const;
  };
  using Requests = std::vector<Request>;

  Task<> Write(bool isAsync);
  Task<> Read(bool isAsync);
  static std::string MessageOf(const std::vector<ServerResult>& results);

  Requests _waiting, _inFlight;
  bool _isProcessing = false;
};
