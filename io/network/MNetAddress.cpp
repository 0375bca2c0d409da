#include "io/network/MNetAddress.h"

#include "core/MData.h"
#include "core/MException.h"
#include "core/text/MFormat.h"

MNetAddress MNetAddress::FromName(const MString& host)
{
    const MData name = host.GetNarrowData();
    MIPv4Address number = 0;
    std::string officialName;
    if (MSystemSocket::Resolve(std::string(name.Span().begin(), name.Span().end()), number, &officialName))
        throw MException(Format("Could not resolve network name \"{0}\".", host), MException::NetworkFailure);
    return { MString::FromCStringCopy(officialName), number };
}

MNetAddress MNetAddress::FromNumber(MIPv4Address number)
{
    return { MString::FromCStringCopy(MSystemSocket::FindHostName(number)), number };
}

MNetAddress MNetAddress::FromLocalHost()
{
    std::string name;
    if (MSystemSocket::GetLocalHostName(name))
        throw MException("Could not resolve host network name.", MException::NetworkFailure);
    return FromName(MString::FromCStringCopy(name));
}

MString MNetAddress::ToDotted() const
{
    return Format("{0}.{1}.{2}.{3}", number >> 24, number >> 16 & 255, number >> 8 & 255, number & 255);
}
