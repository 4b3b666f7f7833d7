/// What every call to the backend ends in: its answer, or an error that says how it failed. Never an exception.
#pragma once
#include "game/data/shared_types.h"

namespace Qov {

/// Compared by `code`: below 200 the backend's own, 400 to 599 an HTTP status, the others as named here.
struct ServiceError : UpperCaseRecord {
  std::string message;
  int code = 0;
  std::optional<int> trackCode;

  ServiceError() = default;
  ServiceError(std::string message, int code, std::optional<int> trackCode = {})
      : message(std::move(message)), code(code), trackCode(trackCode) {}
  FIELDS(ServiceError, message, code, trackCode)

  static const ServiceError DefaultError, ForbiddenError, UserNotFound, UserFailedToCreate, Canceled, NotFound,
      ValidationFormat, Validation, IntergrationError, VersionNotValid, ServiceProvider, InvalidPromotionCode,
      UserAlreadyClaimedPromotionReward, PromotionIsNotActive, InvalidMailAssigned, UserAlreadyClaimedMailReward,
      MailIsNotActive, ItemNotReadyOnCloud, AuthenticationCredentialIsNotCorrect, UserIsBan;
  static ServiceError CustomMessage(std::string errorMessage) { return {std::move(errorMessage), 997}; }
};

/// Each domain of the backend has fifty codes.
ENUM(ErrorRegion, User, Mail, Promotion)
namespace ServiceErrorRegion {
constexpr int BaseRegionDiff = 50;
constexpr int GroundRegion = 10'000;
constexpr int Key(ErrorRegion region, int index) { return index + int(region) * BaseRegionDiff + BaseRegionDiff; }
}  // namespace ServiceErrorRegion

struct QovServiceException : std::runtime_error {
  using runtime_error::runtime_error;
};

template <class T = void>
struct ServiceResult;

template <>
struct ServiceResult<void> {
  std::optional<ServiceError> error;

  ServiceResult() = default;
  /// Failed, also where nobody knows why.
  explicit ServiceResult(std::optional<ServiceError> error)
      : error(error ? std::move(error) : ServiceError::DefaultError) {}
  bool Succeeded() const { return !error; }

  static ServiceResult Failed(std::optional<ServiceError> error) { return ServiceResult(std::move(error)); }
  template <class T>
  static ServiceResult<T> Failed(std::optional<ServiceError> error) {
    return ServiceResult<T>(std::move(error));
  }
  template <class T>
  static ServiceResult<T> Failed(T data, std::optional<ServiceError> error) {
    return ServiceResult<T>(std::move(data), std::move(error));
  }
  template <class T>
  static ServiceResult<T> Success(T data) {
    return ServiceResult<T>(std::move(data));
  }
};

template <class T>
struct ServiceResult : ServiceResult<> {
  std::optional<T> data;  // none after a failure, and where nobody was signed in to ask for it

  ServiceResult() = default;
  explicit ServiceResult(T data) : data(std::move(data)) {}
  explicit ServiceResult(std::optional<ServiceError> error) : ServiceResult<>(std::move(error)) {}
  ServiceResult(T data, std::optional<ServiceError> error) : ServiceResult<>(std::move(error)), data(std::move(data)) {}
  /// What most callers want to know: the data, or none whatever the reason.
  std::optional<T> Answer() && { return Succeeded() ? std::move(data) : std::nullopt; }
};

// For routes that take or tell nothing.
struct EmptyServiceRequest {
  FIELDS(EmptyServiceRequest)
};
struct EmptyServiceResponse {
  FIELDS(EmptyServiceResponse)
};

struct PaginationParameter {
  int currentPage = 1, pageSize = 20;
  /// For the query of a request.
  Map<std::string, std::string> ToDictionary() const {
    return {{"currentPage", std::to_string(currentPage)}, {"pageSize", std::to_string(pageSize)}};
  }
};
template <class T>
struct PaginatedList {
  std::vector<T> items;
  int pageNumber = 0, totalPages = 0, totalCount = 0, pageSize = 0;
};

}  // namespace Qov
