/*
 * Lets tests serve TLS connections with certificates made in memory. Trust writes a certificate to
 * the file that SSL_CERT_FILE names, where OpenSSL looks for trusted certificates, and Serve
 * presents it to a client. All certificates share that one file, so the last call of Trust counts.
 */
#pragma once

#include <gtest/gtest.h>
#include <openssl/pem.h>
#include <openssl/x509v3.h>
#include <unistd.h>

#include <boost/asio/read_until.hpp>
#include <boost/asio/ssl.hpp>
#include <boost/asio/streambuf.hpp>
#include <boost/asio/write.hpp>
#include <filesystem>

#include "tests/framework/websockets/ScriptedServer.h"
#include "tests/program/TestVariable.h"

namespace framework {

// The process id keeps test programs that run at the same time from overwriting each other's file.
inline const tests::TestVariable TRUSTED("SSL_CERT_FILE",
                                         testing::TempDir() + "trusted-" + std::to_string(getpid()));

/// A self-signed certificate for one host, with its key.
class Certificate {
public:
    explicit Certificate(const char* host) {
        ASN1_INTEGER_set(X509_get_serialNumber(_certificate), 1);
        // The field counts from zero, so 2 means X.509 version 3, which extensions require.
        X509_set_version(_certificate, 2);
        X509_gmtime_adj(X509_getm_notBefore(_certificate), -3600);
        X509_gmtime_adj(X509_getm_notAfter(_certificate), 3600);
        X509_set_pubkey(_certificate, _key);
        X509_NAME* const name = X509_get_subject_name(_certificate);
        X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC, reinterpret_cast<const unsigned char*>(host), -1,
                                   -1, 0);
        // The issuer is the subject itself, as the certificate is self-signed.
        X509_set_issuer_name(_certificate, name);
        const std::string names = std::string("DNS:") + host;
        X509_EXTENSION* const extension =
            X509V3_EXT_conf_nid(nullptr, nullptr, NID_subject_alt_name, names.c_str());
        X509_add_ext(_certificate, extension, -1);
        // X509_add_ext has stored a copy, so this one must be freed.
        X509_EXTENSION_free(extension);
        // Signing comes last, because the signature covers all the fields set above.
        X509_sign(_certificate, _key, EVP_sha256());
    }
    ~Certificate() {
        std::filesystem::remove(TRUSTED.value);
        X509_free(_certificate);
        EVP_PKEY_free(_key);
    }

    /// Makes the program trust this certificate, but not those of earlier calls.
    void Trust() const {
        BIO* const out = BIO_new_file(TRUSTED.value.c_str(), "w");
        PEM_write_bio_X509(out, _certificate);
        BIO_free(out);
    }

    // The script keeps a pointer to this certificate, which must outlive the server. The 404
    // response tells a completed handshake from a rejected one, after which the client has no HTTP
    // status.
    ScriptedServer::Script Serve() const {
        return [this](tcp::socket& socket) {
            net::ssl::context context(net::ssl::context::tls_server);
            SSL_CTX_use_certificate(context.native_handle(), _certificate);
            SSL_CTX_use_PrivateKey(context.native_handle(), _key);
            net::ssl::stream<tcp::socket&> secure(socket, context);
            secure.handshake(net::ssl::stream_base::server);
            net::streambuf request;
            net::read_until(secure, request, "\r\n\r\n");
            net::write(secure,
                       net::buffer(std::string("HTTP/1.1 404 Not Found\r\nContent-Length: 0\r\n\r\n")));
        };
    }

private:
    EVP_PKEY* _key = EVP_EC_gen("P-256");
    X509* _certificate = X509_new();
};

}  // namespace framework
