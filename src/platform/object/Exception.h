#pragma once

#include <exception>
#include <string>
#include <string_view>

namespace platform {

// Base of every failure that the program raises. The type name is the one that logs, reports and error tables
// use.
class Exception : public std::exception {
public:
    explicit Exception(std::string message = {}, std::exception_ptr inner = nullptr);

    const std::string& Message() const { return _message; }
    const std::exception_ptr& Inner() const { return _inner; }
    virtual std::string_view TypeName() const { return "Exception"; }
    const char* what() const noexcept override { return _message.c_str(); }

private:
    std::string _message;
    std::exception_ptr _inner;
};

// Declares an exception type with its parent, so that callers can tell it apart: EXCEPTION(SocketException,
// IOException);
#define EXCEPTION(name, parent)                                      \
    class name : public parent {                                     \
    public:                                                          \
        using parent::parent;                                        \
        std::string_view TypeName() const override { return #name; } \
    }

EXCEPTION(ArgumentException, Exception);
EXCEPTION(ArgumentNullException, ArgumentException);
EXCEPTION(ArgumentOutOfRangeException, ArgumentException);
EXCEPTION(ArithmeticException, Exception);
EXCEPTION(OverflowException, ArithmeticException);
EXCEPTION(DivideByZeroException, ArithmeticException);
EXCEPTION(FormatException, Exception);
EXCEPTION(IndexOutOfRangeException, Exception);
EXCEPTION(InvalidCastException, Exception);
EXCEPTION(InvalidOperationException, Exception);
EXCEPTION(ObjectDisposedException, InvalidOperationException);
EXCEPTION(NotSupportedException, Exception);
EXCEPTION(NotImplementedException, Exception);
EXCEPTION(NullReferenceException, Exception);
EXCEPTION(EndedReferenceException, NullReferenceException);  // it was there, and has ended
EXCEPTION(MissingReferenceException, Exception);             // a scene object that was never set or is gone
EXCEPTION(UnassignedReferenceException, Exception);          // a serialised field without a value
EXCEPTION(KeyNotFoundException, Exception);
EXCEPTION(TimeoutException, Exception);
EXCEPTION(CryptographicException, Exception);
EXCEPTION(IOException, Exception);
EXCEPTION(FileNotFoundException, IOException);
EXCEPTION(DirectoryNotFoundException, IOException);
EXCEPTION(DriveNotFoundException, IOException);
EXCEPTION(PathTooLongException, IOException);
EXCEPTION(EndOfStreamException, IOException);
EXCEPTION(SocketException, Exception);
EXCEPTION(UnauthorizedAccessException, Exception);
EXCEPTION(OperationCanceledException, Exception);  // no failure: somebody no longer wants the result

// The message of any exception, also of one that is not ours.
std::string MessageOf(const std::exception_ptr& error);
std::string TypeNameOf(const std::exception_ptr& error);
bool IsCancellation(const std::exception_ptr& error);

}  // namespace platform
